import { bool, computed, date, list, local, long, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

/** That a benefit was chosen, by the member or for him. */
export class ChosenBenefit extends defineModel('VyrBenefitChosenDatabaseModel', () => ({
  benefitId: optional(long()),
  /** "A": it came by itself. */
  selectedBy: optional(text()),
  startDate: optional(date()),
  endDate: optional(date()),
  selectionDate: optional(date()),
  switchAvailableDate: optional(date()),
  cancelable: optional(bool()),
})) {}

export class BenefitResource extends defineModel('VyrBenefitRewardResourceDatabaseModel', () => ({
  type: optional(text()),
  name: optional(text()),
  resourceId: optional(text()),
})) {}

interface Choices {
  chosen: readonly ChosenBenefit[] | null
}

/** Something that a tier brings. */
export class Benefit extends defineModel('VyrBenefitDatabaseModel', () => ({
  rewardCode: optional(text()),
  rewardType: optional(text()),
  rewardName: optional(text()),
  rewardDescription: optional(text()),
  availableFrom: optional(date()),
  availableTo: optional(date()),
  limit: optional(long()),
  limitUsed: optional(long()),
  selectable: optional(bool()),
  status: optional(text()),
  firstSmallImageSflId: optional(text()),
  resources: optional(list(BenefitResource)),
  chosen: optional(list(ChosenBenefit)),
  selected: computed(bool(), ({ chosen }: Choices) => !!chosen?.length),
  automaticallySelected: computed(
    bool(),
    ({ chosen }: Choices) => !!chosen?.some(({ selectedBy }) => selectedBy === 'A'),
  ),
})) {
  #pictures(type: 'S' | 'L') {
    return (this.resources ?? []).filter((one) => one.type === type && one.resourceId).map((one) => one.resourceId!)
  }

  get imageId() {
    return this.firstSmallImageSflId || this.#pictures('S')[0] || this.largeImageIds[0] || null
  }

  get largeImageIds() {
    return this.#pictures('L')
  }

  /** What the member can give back. */
  get cancelable() {
    return this.chosen?.filter(({ cancelable }) => cancelable) ?? []
  }
}

/** Of another answer than the rest, they may not have come this time. */
function withKnown(benefit: Benefit, known: readonly Benefit[] | null) {
  const stored = known?.find(({ rewardCode }) => rewardCode === benefit.rewardCode)
  return new Benefit({
    ...benefit,
    firstSmallImageSflId: benefit.firstSmallImageSflId ?? stored?.firstSmallImageSflId,
    resources: benefit.resources ?? stored?.resources,
    chosen: benefit.chosen ?? stored?.chosen,
  })
}

/** What the members of a tier can choose from. */
export class BenefitPool extends defineModel(
  'VyrBenefitPoolDatabaseModel',
  () => ({
    benefitPoolDefinitionId: long(),
    benefitPoolId: optional(long()),
    schemaCode: optional(text()),
    tierCode: optional(text()),
    benefitPoolCode: optional(text()),
    limit: optional(long()),
    limitUsed: optional(long()),
    selectable: optional(bool()),
    availableFrom: optional(date()),
    availableTo: optional(date()),
    status: optional(text()),
    availableBenefits: optional(list(Benefit)),
    helperName: local(optional(text())),
    helperSelected: local(optional(bool())),
  }),
  {
    id: 'benefitPoolDefinitionId',
    boundTo: ['member', 'project', 'language'],
    join: ({ availableBenefits }, stored) => ({
      availableBenefits: availableBenefits?.map((benefit) => withKnown(benefit, stored.availableBenefits)) ?? null,
    }),
  },
) {
  get benefits(): readonly Benefit[] {
    return this.availableBenefits ?? []
  }
}

const used = ({ limit, limitUsed }: Pick<Benefit, 'limit' | 'limitUsed'>) => limitUsed !== null && limitUsed === limit

/** The member has to give something back before he can choose more. */
export const isLimitReached = (pool: BenefitPool, benefit: Benefit) =>
  !benefit.automaticallySelected && (used(benefit) || used(pool))
