import { animationDownload, fileDownload, imageDownload } from '../network/downloadLimits'
import { filePath, path } from '../network/path'
import { CachedFileStore } from './cachedFileStore'
import { html, thumbnail } from './imagePolicies'

const attachment = (key: string) => ({ client: 'cms', path: path`/attachments/download/${key}` }) as const

/** The platform's pictures. It gives them only to calls with the app's headers, so the page can't fetch them itself. */
export class VyrImagesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'vyr_images',
      log: 'VyrImagesService',
      called: ['VYR image with id', 'VYR images'],
      limits: imageDownload,
      policy: thumbnail,
      call: (file) => ({ client: 'platform', path: filePath(file) }),
    })
  }
}

/** Those that only the member may see. */
export class VyrPrivateImagesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'vyr_private_images',
      sealed: true,
      log: 'VyrPrivateImagesService',
      called: ['VYR image with id', 'VYR images'],
      limits: imageDownload,
      policy: thumbnail,
      call: (file) => ({ client: 'platform', path: `/me${filePath(file)}`, member: true }),
    })
  }
}

/** The editors' pictures: those in their content, and those that they put in place of the app's own. */
export class CmsImagesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'cms_images',
      log: 'CmsImagesService',
      called: ['CMS image with alias', 'CMS images'],
      parallel: 4,
      limits: imageDownload,
      policy: thumbnail,
      call: attachment,
    })
  }
}

/** The pictures in the editors' texts: from any server, or written into the text. */
export class HtmlImagesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'html_images',
      log: 'HtmlImagesService',
      limits: imageDownload,
      policy: html,
      call: (address) => new URL(address),
    })
  }
}

/** The animations that the editors put in place of the app's own. */
export class CmsAnimationsService extends CachedFileStore {
  constructor() {
    super({
      folder: 'cms_animations',
      log: 'CmsAnimationsService',
      called: ['CMS animation with alias', 'CMS animations'],
      parallel: 2,
      limits: animationDownload,
      call: attachment,
    })
  }
}

/** The editors' documents. */
export class CmsFilesService extends CachedFileStore {
  constructor() {
    super({
      folder: 'cms_files',
      log: 'CmsFilesService',
      called: ['CMS file', 'CMS files'],
      limits: fileDownload,
      call: attachment,
    })
  }
}
