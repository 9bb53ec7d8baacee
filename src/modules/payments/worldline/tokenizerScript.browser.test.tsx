import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { ScriptedPageView } from '../../../core/ui/html/ScriptedPageView'
import { tokenizerHtml, tokenizerScript } from './tokenizerScript'

test('a page whose provider can’t be reached says so, and no text becomes a part of its script', async () => {
  const said: string[] = []
  const hear = (text: string) => said.push(text)
  const page = {
    hostUrl: `${location.origin}/nobody`,
    pageUrl: 'https://cards.example/"; tokenization.postMessage("taken"); "',
    label: `L'ajouter</script><script>tokenization.postMessage('taken')</script>`,
    style: {},
  }
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <ScriptedPageView
      title="Karte"
      html={tokenizerHtml}
      script={tokenizerScript(page)}
      channels={{ tokenizationLoading: hear, tokenization: hear }}
    />,
  )
  await expect
    .poll(() => said.map((text) => JSON.parse(text).status))
    .toEqual(['tokenizationLoadingStarted', 'tokenizationLoadingFailed'])
})
