declare const type: unique symbol

/** A named page; the type of its arguments hangs on it. `Route<never>` is any route. */
export interface Route<A> {
  readonly name: string
  readonly [type]?: (args: A) => void
}

export const route = <A = void>(name: string): Route<A> => ({ name })

/** A named sheet or dialog, with the types of its arguments and of its answer. `Sheet<never, unknown>` is any sheet. */
export interface Sheet<A, R> {
  readonly name: string
  readonly [type]?: (args: A) => R
}

export const sheet = <A = void, R = void>(name: string): Sheet<A, R> => ({ name })

export type Args<A> = [A] extends [void] ? [] : [A]
