interface ImportMetaEnv {
  /** Where the pictures lie. */
  readonly PICTURES: string
}
