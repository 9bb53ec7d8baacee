interface ImportMetaEnv {
  /** Where the pictures lie. */
  readonly PICTURES: string
}

declare module 'lottie-web/build/player/lottie_light' {
  export { default } from 'lottie-web'
}
