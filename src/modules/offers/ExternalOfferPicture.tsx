import { services } from '../../core/services'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import type { ExternalOffer } from './externalOffer'
import { ExtVyrExternalOffersImagesService } from './externalOfferImages'

export const ExternalOfferPicture = ({ offer }: { offer: ExternalOffer }) => (
  <RemoteImage
    file={offer.imageUrl}
    store={services.get(ExtVyrExternalOffersImagesService)}
    placeholder={<Picture name="core/placeholder_large" />}
  />
)
