import { map } from 'rxjs'
import { byName } from '../../../core/database/byName'
import { AttributesRepository } from '../../../core/reference/attributes'
import { services } from '../../../core/services'

/** What the programme has added to a member's data, as far as he may see it. */
export const watchShownAttributes = () =>
  services
    .get(AttributesRepository)
    .attributes.watch('C')
    .pipe(map((all) => byName(all.filter(({ type, visible }) => type === 'D' && visible))))
