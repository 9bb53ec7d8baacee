declare const type: unique symbol

/** A named page; the type of its arguments hangs on it. `Route<never>` is any route. */
export interface Route<A> {
  readonly name: string
  readonly [type]?: (args: A) => void
}

export const route = <A = void>(name: string): Route<A> => ({ name })

export type Args<A> = [A] extends [void] ? [] : [A]
