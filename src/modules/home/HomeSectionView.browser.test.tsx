import { createRoot } from 'react-dom/client'
import { of, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { NoConnectionException } from '../../core/errors'
import { defineSection, HomeSectionModel } from '../menu/homeSection'
import { HomeSectionView } from './HomeSectionView'

test('a section that can’t be loaded anew keeps what it had', async () => {
  const loads = [of('Ruvo Köln-Porz'), throwError(() => new NoConnectionException('No network'))]
  const section = defineSection<string>({ watch: () => loads.shift()!, body: ({ data }) => <p>{data}</p> })
  const model = new HomeSectionModel('stations', null, section, 0)
  const root = createRoot(document.body.appendChild(document.createElement('div')))
  root.render(<HomeSectionView model={model} />)
  await expect.element(page.getByText('Ruvo Köln-Porz')).toBeVisible()
  model.reload({ quietly: true })
  expect(model.error).toBeInstanceOf(NoConnectionException)
  // It has been drawn anew.
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 50)))
  await expect.element(page.getByText('Ruvo Köln-Porz')).toBeVisible()
  root.unmount()
})
