import { t } from '../translations/texts'
import { Button } from '../ui/Button'
import { CloseButton } from '../ui/CloseButton'
import { Animation, type AnimationName } from '../ui/pictures/Animation'
import { errorText } from '../ui/screens/errorText'
import { GuestActions } from '../ui/screens/GuestActions'
import { defineSheet, type SheetScreen } from '../ui/screens/sheet'
import type {
  ActionSheetItem,
  ActionsSheetArguments,
  ErrorDialogArguments,
  ErrorSheetArguments,
  QuestionDialogArguments,
  SuccessSheetArguments,
} from './routes'
import styles from './views.module.css'

const textOf = (error: unknown) => (typeof error === 'string' ? error : errorText(error))

export const errorDialogView = defineSheet<ErrorDialogArguments>({
  ofOpener: true,
  feedback: 'error',
  title: ({ title }) => title ?? t('core.dialogs.error.title'),
  body: ({ args, close }) => (
    <>
      <p className={styles.text}>{textOf(args.error)}</p>
      <Button name="close_button" onClick={() => close()}>
        {t('core.common.close')}
      </Button>
    </>
  ),
})

export const errorSheetView = defineSheet<ErrorSheetArguments>({
  ofOpener: true,
  feedback: 'error',
  picture: 'core/error_small',
  title: ({ title }) => title ?? t('core.common.error'),
  body: ({ args, close }) => (
    <>
      <p className={styles.text} data-key="error_sheet_message">
        {textOf(args.error)}
      </p>
      <Button name="done_button" view="action_button" onClick={() => close()}>
        {args.actionLabel ?? t('core.common.done')}
      </Button>
    </>
  ),
})

export const successSheetView = defineSheet<SuccessSheetArguments, boolean>({
  ofOpener: true,
  feedback: 'success',
  picture: 'core/success_small',
  title: ({ title }) => title ?? t('core.common.success'),
  body: ({ args, close }) => (
    <>
      <p className={styles.text} data-key="success_sheet_message">
        {args.message}
      </p>
      <Button name={args.actionId ?? 'done_button'} view="action_button" onClick={() => close(true)}>
        {args.actionLabel ?? t('core.common.done')}
      </Button>
    </>
  ),
})

/** The same sheet with a picture that moves. */
const played = <A, R>({ View, sheet }: SheetScreen<A, R>, name: AnimationName, key: string): SheetScreen<A, R> => ({
  View,
  sheet: {
    ...sheet,
    picture: (
      <div className={styles.film} data-key={key}>
        <Animation name={name} />
      </div>
    ),
  },
})

export const playedErrorSheetView = played(errorSheetView, 'core/error_small', 'error_sheet_animation')
export const playedSuccessSheetView = played(successSheetView, 'core/success_small', 'success_sheet_animation')

export const questionView = defineSheet<QuestionDialogArguments, boolean>({
  ofOpener: true,
  feedback: 'warning',
  centred: true,
  title: ({ title }) => title ?? '',
  body: ({ args, close }) => (
    <>
      <p className={styles.text} data-key="question_sheet_message">
        {args.message}
      </p>
      <div className={styles.choices}>
        <Button
          name="confirm_button"
          className={args.destructive ? styles.destructive : undefined}
          onClick={() => close(true)}
        >
          {args.confirmLabel ?? t('core.common.confirm')}
        </Button>
        <Button name="cancel_button" look="outlined" onClick={() => close(false)}>
          {args.cancelLabel ?? t('core.common.cancel')}
        </Button>
      </div>
    </>
  ),
})

export const actionsSheetView = defineSheet<ActionsSheetArguments, ActionSheetItem>({
  ofOpener: true,
  centred: true,
  title: ({ title }) => title ?? '',
  body: ({ args, close }) => (
    <div className={styles.choices}>
      {args.items.map((item) => (
        <Button
          key={item.label}
          name={item.name}
          look={item.primary || item.destructive ? 'filled' : 'outlined'}
          className={item.destructive ? styles.destructive : undefined}
          onClick={() => close(item)}
        >
          {item.label}
        </Button>
      ))}
      {args.footer}
      <Button name="cancel_button" look="outlined" onClick={() => close()}>
        {args.cancelLabel ?? t('core.common.cancel')}
      </Button>
    </div>
  ),
})

const guestOptionsSheet = (texts: 'core.guest' | 'ext.core.guest') =>
  defineSheet<{ message?: string } | void>({
    ofOpener: true,
    label: 'core.guest.message',
    body: ({ args, close }) => (
      <div className={styles.choices}>
        <div className={styles.close}>
          <CloseButton round close={close} />
        </div>
        {texts === 'core.guest' && (
          <p className={styles.reason} data-key="guest_options_sheet_message">
            {args?.message ?? t('core.guest.message')}
          </p>
        )}
        <GuestActions texts={texts} close={close} />
      </div>
    ),
  })

export const guestOptionsView = guestOptionsSheet('core.guest')
/** The brand's: only the ways to become a member. */
export const extGuestOptionsView = guestOptionsSheet('ext.core.guest')
