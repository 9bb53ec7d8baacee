import { of } from 'rxjs'
import { PartnersRepository } from '../../core/reference/partners'
import { services } from '../../core/services'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { useWatched } from '../../core/ui/useWatched'

/** Of whoever runs the station. */
export function PartnerSign({ code }: { code: string | null }) {
  const partner = useWatched(() => (code ? services.get(PartnersRepository).partner.watch(code) : of(null)))
  return <RemoteImage file={partner?.logoSflId ?? null} />
}
