const urls = import.meta.glob<string>('../../../assets/out/pictures/**/*.svg', {
  query: '?url',
  import: 'default',
  eager: true,
})
const url = (name: string) => urls[`../../../assets/out/pictures/${name}.svg`]

/** A picture of the catalogue, in its variant for the theme. */
export const Picture = ({ name, size }: { name: string; size: number }) => (
  <picture>
    <source srcSet={url(`${name}_dark`)} media="(prefers-color-scheme: dark)" />
    <img src={url(name)} width={size} height={size} alt="" />
  </picture>
)
