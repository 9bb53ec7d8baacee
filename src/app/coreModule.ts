import {
  CmsLanguagesConfigurationDatabaseModel,
  CmsThemeDatabaseModel,
  CmsTranslationsDatabaseModel,
} from '../core/content/languages'
import { CmsLanguagesRepository } from '../core/content/languagesRepository'
import { CmsParameterDatabaseModel, CmsParametersRepository } from '../core/content/parameters'
import { DatabaseService } from '../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../core/database/freshness'
import { IndexedDatabase } from '../core/database/indexedDatabase'
import { ModelRegistry } from '../core/database/modelRegistry'
import { EncryptionTestDatabaseModel } from '../core/database/openStore'
import { SearchHintsDatabaseModel } from '../core/database/searchHints'
import { FurtherTap } from '../core/device/openOutside'
import { showQuestion } from '../core/dialogs/dialogs'
import { registerFiles } from '../core/files/registerFiles'
import {
  CmsAnimationsService,
  CmsFilesService,
  CmsImagesService,
  HtmlImagesService,
  VyrImagesService,
  VyrPrivateImagesService,
} from '../core/files/stores'
import type { Module } from '../core/module'
import { ApiClient } from '../core/network/apiClient'
import { RequestHeadersService } from '../core/network/requestHeaders'
import { OtpService } from '../core/session'
import { LocalizationService } from '../core/translations/localizationService'
import { t } from '../core/translations/texts'

export const coreModule: Module = {
  name: 'core',
  services(services) {
    services.lazy(DatabaseService, () => new IndexedDatabase(services.get(ModelRegistry)))
    services.lazy(ApiClient, () => new ApiClient())
    services.lazy(FurtherTap, () => ({
      ask: () => showQuestion({ message: t('core.common.further_tap'), confirmLabel: t('core.common.next') }),
    }))
    registerFiles(services, VyrImagesService, 'programme')
    registerFiles(services, VyrPrivateImagesService, ['member', 'programme'])
    registerFiles(services, CmsImagesService, 'project')
    // Some stand in a member's messages, which leave with him.
    registerFiles(services, HtmlImagesService, 'member')
    registerFiles(services, CmsAnimationsService, 'project')
    registerFiles(services, CmsFilesService, 'project')
    services.lazy(RequestHeadersService, () => new RequestHeadersService())
    services.lazy(OtpService, () => new OtpService())
    services.lazy(CmsLanguagesRepository, () => new CmsLanguagesRepository())
    services.lazy(LocalizationService, () => new LocalizationService())
    services.lazy(CmsParametersRepository, () => new CmsParametersRepository())
  },
  models: [
    DatabaseUpdateDatabaseModel,
    EncryptionTestDatabaseModel,
    SearchHintsDatabaseModel,
    CmsLanguagesConfigurationDatabaseModel,
    CmsTranslationsDatabaseModel,
    CmsThemeDatabaseModel,
    CmsParameterDatabaseModel,
  ],
}
