import { firstValueFrom } from 'rxjs'
import { AppInfoService } from '../../../core/device/appInfo'
import { DeviceInfoService } from '../../../core/device/deviceInfo'
import { formatFullName } from '../../../core/format/address'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { t } from '../../../core/translations/texts'
import { CustomerService } from '../../customer/customerService'

const list = (parts: readonly (string | undefined)[]) => [...new Set(parts.filter(Boolean))].join(', ')

/** The mail to the address of a link, with what support will ask for. */
export async function contactMail(link: string) {
  const isMember = services.get(VyrAuthorizationService).isAuthorized
  const [app, device, customer] = await Promise.all([
    services.get(AppInfoService).getAppInfo(),
    services.get(DeviceInfoService).getDeviceInfo(),
    isMember ? firstValueFrom(services.get(CustomerService).watchCustomer()) : null,
  ])
  const body = t('ext.cms.contact_us.email_template.body', {
    customer: customer ? formatFullName(customer) : '',
    email: customer?.address?.email ?? '',
    phoneModel: list([device.brand, device.manufacturer, device.model]),
    osVersion: list([device.systemName, device.systemVersion]),
    appVersion: `${app.version} (${app.build})`,
  })
  // Mail programs end the text at a bare "&", and show a "+" where it stands for a blank.
  return `mailto:${new URL(link).pathname}?body=${encodeURIComponent(body.replace(/\r?\n/g, '\r\n'))}`
}
