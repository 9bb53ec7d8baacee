/** The size of iOS' own body text while the member hasn't changed it. */
const unchanged = 17

/** Lets the texts follow the device's setting on iOS, which tells it only through its own font; elsewhere they do by themselves. */
export function followTextSize(page: Document) {
  if (!CSS.supports('font', '-apple-system-body') || !matchMedia('(hover: none)').matches) return
  const follow = () => {
    const sample = page.createElement('span')
    sample.style.font = '-apple-system-body'
    page.body.append(sample)
    page.documentElement.style.fontSize = `${(Number.parseFloat(getComputedStyle(sample).fontSize) / unchanged) * 100}%`
    sample.remove()
  }
  follow()
  // The setting changes outside the app.
  page.addEventListener('visibilitychange', () => page.hidden || follow())
}
