import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Button } from '../../core/ui/Button'
import { Picture, type PictureName } from '../../core/ui/pictures/Picture'
import { type Close, defineSheet } from '../../core/ui/screens/sheet'
import styles from './game.module.css'
import { GameModel } from './gameModel'
import type { LotteryRegistrationResult } from './registrationResult'
import { ScratchCard } from './ScratchCard'

class ScratchCardModel extends GameModel {
  state: 'covered' | 'uncovering' | 'open' = 'covered'
  picture: PictureName = 'core/placeholder_large'
  #result: LotteryRegistrationResult | undefined

  override async load() {
    this.#result = await this.play()
    const one = (1 + Math.floor(Math.random() * 3)) as 1 | 2 | 3
    this.picture = `lotteries/scratch_card_${this.#result.winner ? 'win' : 'lose'}_${one}`
  }

  uncover() {
    this.state = 'uncovering'
    this.changed()
  }

  scratched() {
    if (this.#result!.winner) this.uncover()
    else this.finish()
  }

  uncovered() {
    this.state = 'open'
    this.changed()
    if (!this.#result!.winner) this.finish()
  }

  finish() {
    this.end(this.#result!)
  }
}

const Game = ({ model }: { model: ScratchCardModel }) => (
  <div className={styles.game}>
    <ScratchCard
      uncovered={model.state !== 'covered'}
      onScratched={() => model.scratched()}
      onUncovered={() => model.uncovered()}
    >
      <Picture name={model.picture} eager />
    </ScratchCard>
    {model.state === 'open' ? (
      <Button look="outlined" name="scratch_result_button" view="show_result_button" onClick={() => model.finish()}>
        {t('lotteries.join.gamification.scratch.result')}
      </Button>
    ) : (
      <Button
        look="outlined"
        name="scratch_uncover_button"
        view="uncover_button"
        className={model.state === 'covered' ? '' : styles.hidden}
        onClick={() => model.uncover()}
      >
        {t('lotteries.join.gamification.scratch.uncover')}
      </Button>
    )}
  </div>
)

export const ScratchCardSheet = defineSheet({
  model: (args: { code: string }, close: Close<void>) => new ScratchCardModel(args, close),
  closable: true,
  title: () => t('lotteries.join.gamification.scratch.title'),
  loading: () => <Bone height="100cqw" />,
  body: Game,
})
