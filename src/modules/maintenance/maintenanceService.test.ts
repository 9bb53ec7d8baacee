import { expect, test } from 'vitest'
import { readStatus } from './maintenanceService'

test.each([
  [{}, false],
  [{ maintenance_mode: 'yes' }, false],
  [{ maintenance_mode: '1' }, true],
  [{ maintenance_mode: 'true', maintenance_start_date: 'soon' }, true],
])('%j closes the app: %s', (values, active) => {
  expect(readStatus(values as Record<string, string>)).toMatchObject({ active, startDate: null })
})

test('the operator tells why and until when', () => {
  const values = {
    maintenance_mode: 'true',
    maintenance_title: '',
    maintenance_info: 'Neue Kasse',
    maintenance_end_date: '20270105T070000+01',
  }
  const endDate = new Date('2027-01-05T06:00:00Z')
  expect(readStatus(values)).toMatchObject({ title: null, info: 'Neue Kasse', endDate })
})
