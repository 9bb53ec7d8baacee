import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Button } from '../../core/ui/Button'
import { Animation, prepareAnimation } from '../../core/ui/pictures/Animation'
import { FrameAnimationController } from '../../core/ui/pictures/frameAnimationController'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './game.module.css'
import { GameModel } from './gameModel'
import type { LotteryRegistrationResult } from './registrationResult'

type Stretch = readonly [first: number, last: number]

/** Of the film: the start, a full turn at speed, and the ways to an end on one of the fields. */
const started = 49
const turn: Stretch = [50, 105]
const lost: readonly Stretch[] = [
  [106, 151],
  [376, 441],
]
const won: readonly Stretch[] = [
  [152, 201],
  [202, 255],
  [256, 313],
  [314, 375],
  [442, 511],
  [512, 585],
  [586, 663],
  [664, 745],
]

/** It turns as long as the back end takes to decide. */
class SpinningWheelModel extends GameModel {
  readonly wheel = new FrameAnimationController()
  /** The wheel is there, and rests. */
  canSpin = false

  override load() {
    return prepareAnimation('lotteries/spinning_wheel')
  }

  setReady(canSpin: boolean) {
    this.canSpin = canSpin
    this.changed()
  }

  /** Left before its end, the wheel stops for good: what it would have shown then comes with the next game. */
  async spin() {
    this.setReady(false)
    await this.wheel.animateToFrame(started)
    this.wheel.repeatFrames(...turn)
    let result: LotteryRegistrationResult
    try {
      result = await this.play()
    } catch (error) {
      this.error = error
      return this.changed()
    }
    if (this.isDisposed) return
    await this.wheel.animateToFrame(turn[1])
    const ends = result.winner ? won : lost
    const [first, last] = ends[Math.floor(Math.random() * ends.length)]!
    this.wheel.jumpToFrame(first)
    await this.wheel.animateToFrame(last)
    await new Promise((resolve) => setTimeout(resolve, 2000))
    if (!this.isDisposed) this.end(result)
  }
}

const Game = ({ model }: { model: SpinningWheelModel }) => (
  <div className={styles.game}>
    <div className={styles.wheel} data-key={useViewKey('animation')}>
      <Animation
        name="lotteries/spinning_wheel"
        onLoaded={(film) => {
          model.wheel.drive(film)
          model.setReady(true)
        }}
      />
    </div>
    <Button
      name="spin_wheel_result_button"
      view="spin_button"
      className={model.canSpin ? '' : styles.hidden}
      onClick={() => model.spin()}
    >
      {t('lotteries.join.gamification.spin_wheel.spin')}
    </Button>
  </div>
)

export const SpinningWheelSheet = defineSheet({
  model: (args: { code: string }, close: Close<void>) => new SpinningWheelModel(args, close),
  closable: true,
  title: () => t('lotteries.join.gamification.spin_wheel.title'),
  loading: () => <Bone height={380} />,
  body: Game,
})
