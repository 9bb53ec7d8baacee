import type { Examples } from '../../gallery/examples'
import { ShownSheet } from '../../gallery/ShownSheet'
import { LotteryCard, LotteryCardSkeleton } from './LotteryCard'
import { LotteryDetails } from './LotteryDetails'
import { LotteryTile } from './LotteryTile'
import { Lottery, LotteryPrize, LotteryWonPrize } from './lottery'
import { PrizeCard, PrizeCardSkeleton } from './PrizeCard'
import { LotteryRegistrationPrize, LotteryRegistrationResult } from './registrationResult'
import { lotteryRegisterLostSheet, lotteryRegisterWonSheet } from './resultSheets'
import { ScratchCard } from './ScratchCard'

const lottery = new Lottery({
  code: 'RUVO_M_01',
  name: 'Wochenendgewinnspiel Mountainbikefahrt',
  endDate: new Date(2027, 0, 31),
  consentBased: true,
})
const prize = new LotteryPrize({
  name: 'Ein Wochenende für zwei in den Bergen',
  description: 'Zwei Nächte mit Frühstück, Bergbahn und Abendessen, dazu eine Tankfüllung für die Anfahrt. '.repeat(2),
  quantity: 1500,
})
const won = (values: Record<string, unknown>) => ({
  code: lottery.code,
  result: new LotteryRegistrationResult({ winner: true, wonPrize: new LotteryRegistrationPrize(values) }),
})

export default {
  'Lottery, entered': <LotteryCard lottery={lottery} entered />,
  'Lottery, not entered': <LotteryCard lottery={lottery} entered={false} />,
  'Lottery with lots of its own': (
    <LotteryCard
      lottery={new Lottery({ ...lottery, consentBased: false, boughtLots: 3, drawingDate: new Date(2027, 1, 3) })}
      entered
      until="draw_date"
    />
  ),
  'Lottery on its way': <LotteryCardSkeleton />,
  'Lottery, low': <LotteryTile lottery={lottery} entered />,
  'Lottery, won': (
    <LotteryDetails
      lottery={
        new Lottery({
          ...lottery,
          won: true,
          wonDate: new Date(2026, 11, 3),
          wonPrizes: [new LotteryWonPrize({ name: 'Tankgutschein 50 €', wonCount: 2 })],
        })
      }
      label="Monats-Gewinnspiel"
      lines={7}
    />
  ),
  Prize: <PrizeCard prize={prize} />,
  'Prize without more than a name': <PrizeCard prize={new LotteryPrize({ name: 'Wagenwäsche' })} />,
  'Prize on its way': <PrizeCardSkeleton />,
  'Scratch card': (
    <ScratchCard uncovered={false} onScratched={() => {}} onUncovered={() => {}}>
      <p>Gewonnen!</p>
    </ScratchCard>
  ),
  'Won points': <ShownSheet of={lotteryRegisterWonSheet} args={won({ name: '500', type: 'P' })} />,
  'Won several prizes': <ShownSheet of={lotteryRegisterWonSheet} args={won({ name: 'Kaffee', quantity: 3 })} />,
  Lost: <ShownSheet of={lotteryRegisterLostSheet} args={{ code: lottery.code }} />,
} satisfies Examples
