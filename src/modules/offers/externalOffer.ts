import { bool, date, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

/** An offer of the partner's programme. */
export class ExternalOffer extends defineModel(
  'ExtExternalOfferDatabaseModel',
  () => ({
    code: text({ json: 'offerNum', required: true }),
    treatmentCode: text({ required: true }),
    description: optional(text({ json: 'offerDesc' })),
    startDate: optional(date({ json: 'validFrom' })),
    endDate: optional(date({ json: 'validTill', endOfDay: true })),
    showEndDate: optional(bool()),
    rank: optional(long()),
    imageUrl: optional(text()),
    prodImgCode: optional(text()),
    offerUrl: optional(text()),
    optInType: optional(text()),
    optInMsg: optional(text()),
    optedIn: optional(bool()),
    optedInDate: optional(date()),
    optedInMsg: optional(text()),
    /** The title, then the line below it. */
    offerMsg2: optional(text()),
    offerMsg3: optional(text()),
    /** How to get it, in two parts. */
    offerMsg4: optional(text()),
    offerMsg5: optional(text()),
    /** How to use it: a heading and its points, a line each. */
    offerMsg6: optional(text()),
    termsConds: optional(text()),
    helperSearch: searchText(['description'], { orNull: true }),
  }),
  { id: 'code', boundTo: ['member', 'project', 'language'] },
) {}
