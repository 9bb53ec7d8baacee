import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { LauncherService } from '../../device/launcher'
import { services } from '../../services'
import { ScriptedPageView } from './ScriptedPageView'

test('a partner’s script talks to the app, and reaches nothing of it', async () => {
  const launchUrl = vi.fn()
  services.lazy(LauncherService, () => ({ launchUrl }) as unknown as LauncherService)
  const said: string[] = []
  createRoot(document.body.appendChild(document.createElement('div'))).render(
    <ScriptedPageView
      title="Karte"
      html='<div style="height: 500px"><a href="https://partner.example/help">Hilfe</a></div>'
      script={`
        tokenization.postMessage('</script>')
        try { parent.document.title = 'taken' } catch { tokenization.postMessage('kept out') }
        document.querySelector('a').click()`}
      channels={{ tokenization: (text) => said.push(text) }}
    />,
  )
  await expect.poll(() => said).toEqual(['</script>', 'kept out'])
  await expect.poll(() => launchUrl.mock.calls).toEqual([['https://partner.example/help']])
  await expect.poll(() => document.querySelector('iframe')!.clientHeight).toBeGreaterThanOrEqual(500)
  postMessage({ channel: 'tokenization', text: 'forged' }, '*')
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(said).toHaveLength(2)
})
