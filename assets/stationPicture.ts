import { cloud, drop, svg } from './draw.ts'

const skies = {
  dawn: ['#8FC0FF', '#FDE3D4', '#F37427', '#7FAE9A', '#FFFFFF'],
  day: ['#A9CEFF', '#EAF3FF', '#FFF3C4', '#8DBE9B', '#FFFFFF'],
  dusk: ['#0C479D', '#F7A46F', '#FAD961', '#35566F', '#3B6DB5'],
} as const

/** What a photograph of a station would show, for back ends without one: wide, the road at its foot. */
export function stationPicture(time: keyof typeof skies, mirrored = false) {
  const [high, low, sun, hill, clouds] = skies[time]
  return svg(
    720,
    480,
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient><path d="M0 0h720v480H0Z" fill="url(#sky)"/><g transform="${mirrored ? 'translate(720) scale(-4 4)' : 'scale(4)'}"><circle cx="146" cy="32" r="11" fill="${sun}"/>${cloud(34, 8, 0.6, clouds)}<path d="M0 94Q40 74 90 90T180 84V120H0Z" fill="${hill}"/><rect x="112" y="70" width="54" height="32" rx="2" fill="#FFFFFF"/><rect x="112" y="70" width="54" height="8" rx="2" fill="#F37427"/><path d="M118 83h22v12h-22ZM146 83h13v19h-13Z" fill="#B1D3FF"/><path d="M26 60h5v42h-5ZM92 60h5v42h-5Z" fill="#DDE6F2"/><rect x="12" y="48" width="100" height="15" rx="3" fill="#0C479D"/><path d="M12 58h100v5H12Z" fill="#F37427"/>${drop(25, 53.5, 3.6, '#FFFFFF')}<g fill="#FFFFFF" stroke="#0C479D" stroke-width="1.6"><rect x="42" y="78" width="13" height="24" rx="2"/><rect x="68" y="78" width="13" height="24" rx="2"/></g><path d="M45 83h7M71 83h7" stroke="#F37427" stroke-width="2.4"/><path d="M0 102h180v18H0Z" fill="#4A5C78"/><path d="M10 111h18M46 111h18M82 111h18M118 111h18M154 111h18" stroke="#FFFFFF" stroke-width="2" stroke-linecap="round" opacity=".8"/></g>`,
  )
}
