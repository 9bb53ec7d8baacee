export interface Signs {
  /** Without its sign; wins over `negate`. */
  absolute?: boolean
  negate?: boolean
  /** Multiplies it first, such as by a quantity. */
  factor?: number
}

export function signed(value: number | null | undefined, { absolute, negate, factor = 1 }: Signs) {
  const number = value ?? 0
  // Adding 0 makes the 0 of a negated 0, which would show as "-0".
  return (absolute ? Math.abs(number) : negate ? -number : number) * factor + 0
}
