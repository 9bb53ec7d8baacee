declare module 'virtual:licenses' {
  /** The packages that ship with the app. */
  export const packages: readonly { name: string; text: string }[]
}
