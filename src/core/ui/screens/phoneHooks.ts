import { createContext, useContext, useEffect } from 'react'
import { DeviceScreenService } from '../../device/deviceScreen'
import { HapticService } from '../../device/haptics'
import type { Feedback } from '../../device/phone'
import { PrivacyScreenService } from '../../device/privacyScreen'
import { services } from '../../services'
import { IsShown } from './isShown'

/** Lets the member feel, once, what has just opened. */
export function useFeedback(kind?: Feedback) {
  useEffect(() => {
    if (kind) services.find(HapticService)?.play(kind)
  }, [kind])
}

/** Nothing covers the page or sheet that a view stands on. */
export const OnTop = createContext(true)

/** While the view is there, is wanted so, and nothing covers it. */
export function useFullBrightness(wanted = true) {
  const bright = useContext(OnTop) && wanted
  useEffect(() => (bright ? services.find(DeviceScreenService)?.showCode() : undefined), [bright])
}

/** While the view is there, is wanted so, and no page covers it, the phone hides the app's content outside the app. */
export function usePrivacyScreen(wanted = true) {
  const hidden = useContext(IsShown) && wanted
  useEffect(() => (hidden ? services.find(PrivacyScreenService)?.hideSecret() : undefined), [hidden])
}
