import { ApiClient } from '../network/apiClient'
import { animationDownload, fileDownload, imageDownload } from '../network/downloadLimits'
import { filePath, path } from '../network/path'
import { services } from '../services'
import { CachedFileStore } from './cachedFileStore'

const attachment = (key: string) => ({ client: 'cms', path: path`/attachments/download/${key}` }) as const

/** The platform's pictures. It gives them only to calls with the app's headers, so the page can't fetch them itself. */
export class VyrImagesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'vyr_images',
      log: 'VyrImagesService',
      limits: imageDownload,
      call: (file) => ({ client: 'platform', path: filePath(file) }),
    })
  }

  /** A picture that only the member may see: it is kept nowhere. */
  loadPrivate(file: string): Promise<Blob> {
    const call = { client: 'platform', path: `/me${filePath(file)}`, member: true } as const
    return services.get(ApiClient).download(call, imageDownload)
  }
}

/** The editors' pictures: those in their content, and those that they put in place of the app's own. */
export class CmsImagesService extends CachedFileStore {
  constructor() {
    super({ folder: 'cms_images', log: 'CmsImagesService', parallel: 4, limits: imageDownload, call: attachment })
  }
}

/** The animations that the editors put in place of the app's own. */
export class CmsAnimationsService extends CachedFileStore {
  constructor() {
    super({
      folder: 'cms_animations',
      log: 'CmsAnimationsService',
      parallel: 2,
      limits: animationDownload,
      call: attachment,
    })
  }
}

/** The editors' documents. */
export class CmsFilesService extends CachedFileStore {
  constructor() {
    super({ folder: 'cms_files', log: 'CmsFilesService', limits: fileDownload, call: attachment })
  }
}
