import type { Feature } from './backEnds.ts'

/** Stands in for Google's own script: the sheet with the sum, which the member confirms or closes. */
const script = `
globalThis.google = { payments: { api: { PaymentsClient: class {
  createButton({ onClick, buttonColor, buttonRadius }) {
    const place = document.createElement('div')
    const button = document.createElement('button')
    const isDark = buttonColor === 'black'
    button.type = 'button'
    button.textContent = 'Mit Google Pay kaufen'
    button.onclick = onClick
    button.style.cssText = 'width: 100%; height: 100%; border: 0; border-radius: ' + buttonRadius + 'px; font: 500 17px system-ui; background: ' +
      (isDark ? '#000; color: #fff' : '#fff; color: #000')
    place.append(button)
    return place
  }
  async isReadyToPay() { return { result: !globalThis.googlePayIsMissing } }
  loadPaymentData({ merchantInfo: { merchantName }, transactionInfo: { totalPrice, currencyCode } }) {
    // A browser shows it only right after a tap, but for the first time.
    if (globalThis.googlePayHasShown && !navigator.userActivation.isActive)
      return Promise.reject({ statusCode: 'DEVELOPER_ERROR', statusMessage: 'No tap has asked for it' })
    globalThis.googlePayHasShown = true
    return new Promise((resolve, reject) => {
      const dialog = document.createElement('dialog')
      dialog.setAttribute('aria-label', 'Google Pay')
      dialog.style.cssText = 'margin: auto auto 0; width: 100%; max-width: none; padding: 24px; border: 0; border-radius: 16px 16px 0 0; font: 17px system-ui'
      const words = document.createElement('p')
      words.textContent = merchantName + ': ' + totalPrice.replace('.', ',') + ' ' + currencyCode + ' mit Google Pay (Sandbox)'
      const button = (label, run) => {
        const made = document.createElement('button')
        made.textContent = label
        made.style.cssText = 'width: 100%; margin-top: 12px; padding: 14px; border: 0; border-radius: 8px; font: inherit; background: #000; color: #fff'
        made.onclick = () => { dialog.remove(); run() }
        return made
      }
      const cancel = () => reject({ statusCode: 'CANCELED' })
      const token = 'google-' + Math.random().toString(36).slice(2)
      dialog.append(
        words,
        button('Bezahlen', () => resolve({ paymentMethodData: { tokenizationData: { type: 'PAYMENT_GATEWAY', token } } })),
        button('Abbrechen', cancel),
      )
      dialog.oncancel = () => { dialog.remove(); cancel() }
      document.body.append(dialog)
      dialog.showModal()
    })
  }
} } } }
`

export const googlePay: Feature = ({ others }) => {
  others.get('/wallet/pay.js', ({ body }) => body(script, 200, { 'Content-Type': 'text/javascript' }))
}
