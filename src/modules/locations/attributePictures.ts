import { map, type Observable } from 'rxjs'
import { DictionariesRepository } from '../../core/reference/dictionaries'
import { services } from '../../core/services'

/** The picture of each service that has one, by its code. */
export const attributePictures = (): Observable<ReadonlyMap<string, string>> =>
  services
    .get(DictionariesRepository)
    .dictionary.watch('PUBLIC_ATTRIBUTES_LOCATION_IMAGES')
    .pipe(map((found) => new Map(found?.items.flatMap(({ code, imageId }) => (imageId ? [[code, imageId]] : [])))))
