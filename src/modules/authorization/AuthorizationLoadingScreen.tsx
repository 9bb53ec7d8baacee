import { Spinner } from '../../core/ui/Spinner'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'

/** Between the log-in and the app. */
export const AuthorizationLoadingScreen = defineScreen({
  model: () => new (class extends VyrScreenModel {})(),
  title: () => '',
  public: true,
  kind: 'detail',
  body: () => <Spinner alone />,
})
