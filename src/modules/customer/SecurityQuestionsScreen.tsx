import { combineLatest } from 'rxjs'
import { NavigationService } from '../../core/navigation/navigationService'
import { ParametersService } from '../../core/reference/parametersService'
import {
  SecurityQuestionsRepository,
  type VyrSecurityQuestionDatabaseModel,
} from '../../core/reference/securityQuestions'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { useViewKey } from '../../core/ui/viewKey'
import { customerSecurityQuestionChange } from './routes'
import styles from './SecurityQuestionsScreen.module.css'

class SecurityQuestionsScreenModel extends FreshScreenModel {
  answered: readonly VyrSecurityQuestionDatabaseModel[] = []
  canAdd = false
  /** So many answers the programme wants. */
  required = 0

  override load() {
    const all = combineLatest([
      services.get(SecurityQuestionsRepository).questions.watch(),
      services.get(ParametersService).watch('CUSTOMER_AUTH_QUESTIONS_NUMBER'),
    ])
    this.watch(all, ([questions, required]) => {
      this.answered = questions.filter(({ answered }) => answered)
      this.canAdd = questions.length > this.answered.length
      this.required = required ?? 0
    })
  }

  override async refresh() {
    await services.get(SecurityQuestionsRepository).questions.refresh()
  }
}

const change = (questionId?: number) =>
  services
    .get(NavigationService)
    .showSheet(customerSecurityQuestionChange, { editing: questionId !== undefined, questionId })

function Questions({ model: { answered, required } }: { model: SecurityQuestionsScreenModel }) {
  const key = useViewKey('list')
  const rule = required > 0 && (
    <p className={styles.rule}>{t('customer.security_questions.required', { number: required })}</p>
  )
  if (!answered.length)
    return (
      <StateView
        data-key="customer_security_questions_screen_empty_widget"
        picture="core/empty_large"
        title={t('customer.security_questions.empty.title')}
        message={t('customer.security_questions.empty.message')}
      >
        {rule}
      </StateView>
    )
  return (
    <div className={styles.questions} data-key={key}>
      {rule}
      <SectionCard>
        {answered.map(({ questionId, question }) => (
          <LabelRow key={questionId} label={question ?? ''} name="change_button" onClick={() => change(questionId)} />
        ))}
      </SectionCard>
    </div>
  )
}

/** What only the member can answer, should he forget his password. */
export const SecurityQuestionsScreen = defineScreen({
  model: () => new SecurityQuestionsScreenModel(),
  title: 'customer.security_questions.title',
  titleAtOnce: true,
  loading: () => <FactsSkeleton cards={[3]} />,
  body: Questions,
  panel: ({ model }) =>
    model.canAdd && (
      <Button name="add_button" onClick={() => change()}>
        {t('customer.security_questions.add_question')}
      </Button>
    ),
})
