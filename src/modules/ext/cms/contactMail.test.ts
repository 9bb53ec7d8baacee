import { of } from 'rxjs'
import { expect, test } from 'vitest'
import { AppInfoService } from '../../../core/device/appInfo'
import { DeviceInfoService } from '../../../core/device/deviceInfo'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { CustomerService } from '../../customer/customerService'
import { contactMail } from './contactMail'

test('a mail to support goes to the tapped address alone, and its text is whole, whatever the member is called', async () => {
  const customer = { firstName: 'Erika', lastName: 'M&cc=x@y.example#+=', address: null }
  const device = { brand: 'Google', manufacturer: 'Google', model: 'Pixel 9', systemName: 'Android' }
  services.lazy<object>(AppInfoService, () => ({ getAppInfo: async () => ({ version: '1.2.0', build: '10200' }) }))
  services.lazy<object>(DeviceInfoService, () => ({ getDeviceInfo: async () => device }))
  services.lazy<object>(CustomerService, () => ({ watchCustomer: () => of(customer) }))
  services.lazy<object>(VyrAuthorizationService, () => ({ isAuthorized: true }))

  const mail = await contactMail('mailto:service@ruvo.example?subject=Hallo&bcc=other@ruvo.example')
  const [address, query = ''] = mail.split('?')
  expect(address).toBe('mailto:service@ruvo.example')
  expect(query).toMatch(/^body=[^&=+#]+$/)
  const text = decodeURIComponent(query.slice('body='.length))
  expect(text).toContain('Erika M&cc=x@y.example#+=\r\n')
  expect(text).toContain('Google, Pixel 9\r\n')
  expect(text).toContain('1.2.0 (10200)\r\n')
})
