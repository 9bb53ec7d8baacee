import { codeScreen } from '../../authorization/codeScreen'

export const ExtOtpScreen = codeScreen({
  texts: 'ext.core.otp',
  bar: { cancel: 'ext.core.otp.cancel' },
  message: () => 'ext.core.otp.message',
})
