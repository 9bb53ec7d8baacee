import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { CarouselSection } from '../menu/CarouselSection'
import { defineSection } from '../menu/homeSection'
import { stampsList } from './routes'
import { StampCard } from './StampCard'
import type { Stamp } from './stamp'
import { StampsRepository } from './stampsRepository'

/** The cards on which the member collects. */
export const stampsSection = defineSection<readonly Stamp[]>({
  watch: () => services.get(StampsRepository).watchStamps(),
  refresh: () => [services.get(StampsRepository).refreshStamps()],
  body: ({ data: stamps }) =>
    stamps.length ? (
      <CarouselSection
        texts="ext.stamps.home"
        items={stamps}
        id={({ code }) => code}
        showAll={stamps.length > 1 ? () => services.get(NavigationService).pushNamed(stampsList) : undefined}
        name="see_all_stamps_button"
        showAllKey="home_stamps_widget_see_all_button"
      >
        {(stamp) => <StampCard stamp={stamp} place="home" />}
      </CarouselSection>
    ) : null,
})
