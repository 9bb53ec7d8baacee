import { codeScreen } from '../../authorization/codeScreen'

export const ExtOtpScreen = codeScreen({ texts: 'ext.core.otp', message: () => 'ext.core.otp.message' })
