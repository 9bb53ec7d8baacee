import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { worldlineDigitalAdd } from '../routes'

export const addWallet = (type: string) => (merchantId: string) =>
  services.get(NavigationService).showSheet(worldlineDigitalAdd, { type, merchantId })
