import { createContext, useContext, useEffect } from 'react'
import { DeviceScreenService } from '../../device/deviceScreen'
import { HapticService } from '../../device/haptics'
import type { Feedback } from '../../device/phone'
import { PrivacyScreenService } from '../../device/privacyScreen'
import { services } from '../../services'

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

/** The screen that was shown last decides whether the phone hides the app's content. */
export function usePrivacyScreen(wanted: boolean, shown: boolean) {
  useEffect(() => {
    if (!shown) return
    const privacyScreen = services.find(PrivacyScreenService)
    if (wanted) privacyScreen?.enable()
    else privacyScreen?.disable()
  }, [wanted, shown])
}
