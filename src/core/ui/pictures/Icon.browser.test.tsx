import { createRoot } from 'react-dom/client'
import { of, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { CmsConfiguration } from '../../configuration'
import { CmsImagesService } from '../../files/stores'
import { services } from '../../services'
import { Icon } from './Icon'

test('an icon gives way to the one that the editors have put in its place', async () => {
  const icon = new Blob(['<svg xmlns="http://www.w3.org/2000/svg"/>'], { type: 'image/svg+xml' })
  const asked: string[] = []
  const images = {
    ready: () => undefined,
    watchReplacement(alias: string) {
      asked.push(alias.replace(/_\d\.\dx$/, ''))
      return alias.startsWith('core_share_icon') ? of(icon) : throwError(() => new Error('None'))
    },
  }
  services.lazy(CmsConfiguration, () => new CmsConfiguration({ cmsImagesEnabled: true }))
  services.lazy(CmsImagesService, () => images as unknown as CmsImagesService)
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  const all = ['core/calendar_icon', 'core/share_icon', 'core/share_icon'] as const
  // biome-ignore lint/suspicious/noArrayIndexKey: the same one stands twice
  root.render(all.map((name, at) => <Icon key={at} name={name} />))
  await expect.poll(() => document.querySelectorAll('span[style*="blob:"]').length).toBe(2)
  expect(document.querySelectorAll('svg')).toHaveLength(1)
  expect(asked).toEqual(['core_calendar_icon', 'core_share_icon'])
  root.unmount()
})
