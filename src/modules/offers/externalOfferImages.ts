import { CachedFileStore } from '../../core/files/cachedFileStore'
import { thumbnail } from '../../core/files/imagePolicies'
import { imageDownload } from '../../core/network/downloadLimits'

/** The partner's pictures, which lie anywhere in the web. */
export class ExtVyrExternalOffersImagesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'ext_vyr_offers_images',
      log: 'ExtVyrExternalOffersImagesService',
      limits: imageDownload,
      policy: thumbnail,
      call: (address) => new URL(address),
    })
  }
}
