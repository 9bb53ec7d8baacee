import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { StateView } from '../../../core/ui/screens/StateView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { screenTabs } from '../../../core/ui/screens/screenTabs'
import { ExternalOfferCard } from '../../offers/ExternalOfferCard'
import type { ExternalOffer } from '../../offers/externalOffer'
import { ExternalOffersRepository } from '../../offers/externalOffersRepository'

const tabs = ['all', 'active'] as const
type Tab = (typeof tabs)[number]

class ExternalOffersModel extends FreshScreenModel {
  tab: Tab = 'all'
  offers: Record<Tab, readonly ExternalOffer[]> = { all: [], active: [] }

  override load() {
    this.watch(services.get(ExternalOffersRepository).watchOffers(), (all) => {
      this.offers = { all, active: all.filter(({ optedIn }) => optedIn) }
    })
  }

  override refresh() {
    return services.get(ExternalOffersRepository).refreshOffers()
  }
}

const OfferTabs = screenTabs('ext.offers.external.list.title', tabs, (name) => ({
  text: t(`ext.offers.external.list.tab_${name}`),
  id: `${name}_external_offers_tab_item`,
  view: `${name}_tab`,
}))

function Offers({ model }: { model: ExternalOffersModel }) {
  const offers = model.offers[model.tab]
  if (!offers.length)
    return (
      <StateView
        data-key="main_menu_external_offers_screen_empty_widget"
        picture={model.tab === 'all' ? 'offers/empty_large' : 'offers/active_empty_large'}
        title={t('ext.offers.external.list.empty.title')}
        message={t('ext.offers.external.list.empty.message')}
      />
    )
  return (
    <PageBody as="ul">
      {offers.map((offer) => (
        <li key={offer.code}>
          <ExternalOfferCard offer={offer} place="list" />
        </li>
      ))}
    </PageBody>
  )
}

export const ExternalOffersScreen = defineScreen({
  model: () => new ExternalOffersModel(),
  title: 'ext.offers.external.list.title',
  guest: { text: 'ext.offers.external.list.guest', picture: 'offers/empty_large' },
  top: OfferTabs,
  body: Offers,
})
