import { LauncherService } from '../../core/device/launcher'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { Picture } from '../../core/ui/pictures/Picture'
import { defineSection } from '../menu/homeSection'
import styles from './promotionSection.module.css'

/** The programme's own promotion, in the editors' words. */
export const promotionSection = defineSection<string | null>({
  watch: () => services.get(ParametersService).watch('OFFERS_LINK'),
  refresh: () => [services.get(ParametersService).fresh('OFFERS_LINK')],
  body: ({ data: link }) => (
    <Card className={styles.card}>
      <Picture name="ext/home_offers" />
      <div>
        <strong>{t('ext.offers.home.title')}</strong>
        <p>{t('ext.offers.home.subtitle')}</p>
        <Button
          name="offers_learn_more_button"
          onClick={() =>
            link && URL.canParse(link) && services.get(LauncherService).launchUrl(link, { tryDeepLinkFirst: false })
          }
        >
          {t('ext.offers.home.learn_more')}
        </Button>
      </div>
    </Card>
  ),
})
