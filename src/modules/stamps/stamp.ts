import { bool, double, list, local, optional, text } from '../../core/database/fields'
import { defineModel } from '../../core/database/model'

export class StampImage extends defineModel('VyrStampImageDatabaseModel', () => ({
  /** Of the stamp that it shows. */
  value: optional(double()),
  achievedImageId: optional(text()),
})) {}

export class StampTick extends defineModel('VyrStampTickDatabaseModel', () => ({
  value: optional(double()),
  text: optional(text()),
})) {}

/** A card on which the member collects stamps. */
export class Stamp extends defineModel(
  'VyrStampDatabaseModel',
  () => ({
    code: text({ required: true }),
    name: optional(text()),
    description: optional(text()),
    status: optional(text()),
    currentValue: optional(double()),
    currentValueText: optional(text()),
    currentValue2: optional(double()),
    currentValueText2: optional(text()),
    maxValue: optional(double()),
    interval: optional(double()),
    ticks: optional(list(StampTick)),
    imageId: optional(text()),
    achievedImageId: optional(text()),
    images: optional(list(StampImage)),
    detailsLoaded: local(bool()),
  }),
  { id: 'code', boundTo: 'member' },
) {
  /** What the card still needs, where the programme says it. */
  get title() {
    return this.currentValueText ?? this.name ?? ''
  }

  /** How often the member has filled it. */
  get fullCards() {
    return this.currentValue && this.maxValue ? Math.trunc(this.currentValue / this.maxValue) : 0
  }
}
