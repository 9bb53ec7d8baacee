/** Animations with their natural width and height. */
export const animationSizes = {
  'core/error_small': [120, 120],
  'core/loading_small': [64, 64],
  'core/success_small': [120, 120],
  'ext/refueling': [358, 330],
  'locations/detection': [246, 246],
  'lotteries/spinning_wheel': [343, 380],
  'payments/processing': [96, 32],
} as const satisfies Readonly<Record<string, readonly [width: number, height: number]>>

export type AnimationName = keyof typeof animationSizes
