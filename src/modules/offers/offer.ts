import { bool, date, double, list, local, long, optional, sortLast, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'
import { searchText } from '../../core/database/searchText'

/** How far the member has come with what an offer asks of him. */
export class OfferProgressTracker extends defineModel('VyrOfferProgressTrackerDatabaseModel', () => ({
  code: optional(text()),
  currentValue: optional(double()),
  currentValueText: optional(text()),
  maxValue: optional(double()),
})) {}

/** An offer of the programme's own, which a member can accept. */
export class Offer extends defineModel(
  'VyrOfferDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    smallImageId: optional(text()),
    largeImageId: optional(text()),
    partnerImageId: optional(text()),
    description: optional(text()),
    partner: optional(text()),
    startDate: optional(date()),
    endDate: optional(date()),
    /** The member can do something about it, here in the app. */
    interactive: optional(bool()),
    timeToComplete: optional(text()),
    status: optional(text()),
    statusName: optional(text()),
    surveyCode: optional(text()),
    surveyFilled: optional(bool()),
    category: optional(text()),
    categoryName: optional(text()),
    advertProbability: sortLast(optional(long())),
    /** Whose progress counts for it. */
    ruleCode: optional(text()),
    ccOptInOnly: optional(bool()),
    /** Its survey takes the place of a plain yes. */
    required: optional(bool()),
    pendingValidation: optional(bool()),
    locationsAssignMode: optional(text()),
    lastModify: optional(date()),
    marketingCampaign: optional(text()),
    skipRuleValidation: optional(bool()),
    /** The member has accepted it. */
    optedInDate: optional(date()),
    completeDate: optional(date()),
    /** Made for this member. */
    personal: optional(bool()),
    ticks: optional(list(OfferProgressTracker, { json: 'progressTrackers' })),
    detailsLoaded: local(bool()),
    helperSearch: searchText(['name'], { orNull: true }),
  }),
  { id: 'code', boundTo: 'member' },
) {
  get isActive() {
    return this.optedInDate !== null
  }

  /** What the member can do, or has done; null where there is nothing to do in the app. */
  get step() {
    if (!this.interactive) return null
    if (this.isActive) return 'active'
    if (!this.required || !this.surveyCode) return 'activate'
    return this.surveyFilled ? 'survey_filled' : 'fill_survey'
  }
}
