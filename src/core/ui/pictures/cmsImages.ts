import { CmsConfiguration } from '../../configuration'
import { CmsImagesService } from '../../files/stores'
import { services } from '../../services'

/** Where the editors may put pictures in place of the app's own. */
export const cmsImages = () =>
  services.find(CmsConfiguration)?.cmsImagesEnabled ? services.find(CmsImagesService) : undefined
