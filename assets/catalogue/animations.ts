import { refuelling } from '../animations/refuelling.ts'
import { detection, error, loading, processing, success } from '../animations/states.ts'
import { spinningWheel } from '../animations/wheel.ts'
import type { Colours } from '../draw.ts'
import type { AnimationName } from './animationSizes.ts'

/** Who draws what, as a Lottie file for the light and one for the dark theme. */
export const animations: Readonly<Record<AnimationName, (colours: Colours) => string>> = {
  'core/error_small': error,
  'core/loading_small': loading,
  'core/success_small': success,
  'ext/refueling': refuelling,
  'locations/detection': detection,
  'lotteries/spinning_wheel': spinningWheel,
  'payments/processing': processing,
}
