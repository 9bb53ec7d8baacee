/** What the provider's page needs to know, and how its button looks. */
export interface TokenizerPage {
  /** Where the provider's script lies. */
  hostUrl: string
  /** The page with the card's fields, made for one use. */
  pageUrl: string
  label: string
  style: Readonly<Record<string, string>>
}

interface Tokenizer {
  initialize(): Promise<void>
  submitTokenization(): Promise<{ success: boolean; error?: unknown }>
}
interface Channel {
  postMessage(text: string): void
}
interface Place {
  Tokenizer: new (page: string, place: string, options: object) => Tokenizer
  tokenizationLoading: Channel
  tokenization: Channel
}

export const tokenizerHtml =
  '<div id="div-hosted-tokenization"></div><div id="submit-container"><button id="submit"></button></div>'

/** Values go in as data: nothing that a back end or a translator writes becomes a part of the script. */
export const tokenizerScript = (page: TokenizerPage) => `(${tokenize})(${JSON.stringify(page)})`

/** Runs in the page, as text: it can use nothing from outside itself. */
function tokenize({ hostUrl, pageUrl, label, style }: TokenizerPage) {
  const place = window as unknown as Place
  const say = (channel: Channel, status: string, more?: object) =>
    channel.postMessage(JSON.stringify({ status, ...more }))
  const reasonOf = (error: unknown) => ({ error: { message: String((error as Error | undefined)?.message ?? '') } })
  const loadingFailed = (error?: unknown) =>
    say(place.tokenizationLoading, 'tokenizationLoadingFailed', reasonOf(error))
  say(place.tokenizationLoading, 'tokenizationLoadingStarted')
  const button = document.getElementById('submit') as HTMLButtonElement
  button.textContent = label
  Object.assign(button.style, style)
  const script = document.createElement('script')
  script.onerror = () => loadingFailed()
  script.onload = async () => {
    try {
      const tokenizer = new place.Tokenizer(pageUrl, 'div-hosted-tokenization', { hideCardholderName: false })
      await tokenizer.initialize()
      button.onclick = async () => {
        say(place.tokenization, 'tokenizationStarted')
        try {
          const result = await tokenizer.submitTokenization()
          if (result.success) say(place.tokenization, 'tokenizationCompleted', { result })
          else say(place.tokenization, 'tokenizationFailed', { error: result.error })
        } catch (error) {
          say(place.tokenization, 'tokenizationFailed', reasonOf(error))
        }
      }
      say(place.tokenizationLoading, 'tokenizationLoadingCompleted')
    } catch (error) {
      loadingFailed(error)
    }
  }
  script.src = `${hostUrl}/hostedtokenization/js/client/tokenizer.min.js`
  document.head.append(script)
}
