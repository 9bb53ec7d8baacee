declare const type: unique symbol

/** A named page, with the types of its arguments and of what it answers when it closes. `Route<never>` is any route. */
export interface Route<A, R = void> extends RouteOptions {
  readonly name: string
  readonly path: string
  readonly key: string
  readonly [type]?: (args: A) => R
}

interface Keyed {
  /** Its view bears it as `data-key`, and so do, with an ending, its states and its controls. Without one, it comes from its name. */
  readonly key?: string
}

interface RouteOptions extends Keyed {
  /** Without one it comes as the phone's own pages do. */
  readonly transition?: 'fade' | 'none'
  /** Its arguments are a secret, such as a code from a mail: a reload doesn't bring the page back. */
  readonly secret?: boolean
  /** To be done before anything else, such as agreeing to new terms: only another such page opens over it unasked. */
  readonly first?: boolean
}

export const route = <A = void, R = void>(name: string, options?: RouteOptions): Route<A, R> => ({
  key: keyOf(name, 'screen'),
  ...options,
  name,
  path: `/${toKebabCase(name)}`,
})

/** A named sheet or dialog, with the types of its arguments and of its answer. `Sheet<never, unknown>` is any sheet. */
export interface Sheet<A, R> extends SheetOptions {
  readonly name: string
  readonly path: string
  readonly key: string
  /** Stands in the middle and waits for an answer. */
  readonly dialog: boolean
  readonly [type]?: (args: A) => R
}

interface SheetOptions extends Keyed {
  /** A tap beside it closes it. */
  readonly dismissible?: boolean
  /** Pulling it down closes it; without it a long list inside scrolls undisturbed. */
  readonly draggable?: boolean
}

export const sheet = <A = void, R = void>(name: string, options?: SheetOptions): Sheet<A, R> => ({
  key: keyOf(name, 'sheet'),
  dismissible: true,
  draggable: options?.dismissible !== false,
  ...options,
  name,
  path: `/bottom-sheets/${toKebabCase(name)}`,
  dialog: false,
})

export const dialog = <A = void, R = void>(name: string): Sheet<A, R> => ({
  key: keyOf(name, 'dialog'),
  name,
  path: `/dialogs/${toKebabCase(name)}`,
  dialog: true,
})

const toKebabCase = (name: string) => name.replace(/(?!^)[A-Z]/g, '-$&').toLowerCase()
const keyOf = (name: string, kind: string) =>
  `${toKebabCase(name.replace(/^ext(?=[A-Z])|List$/g, '')).replaceAll('-', '_')}_${kind}`

export type Args<A> = [A] extends [void] ? [] : undefined extends A ? [args?: A] : [args: A]
