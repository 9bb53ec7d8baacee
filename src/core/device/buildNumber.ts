/** 1.2.3 is build 10203. */
export function buildNumber(version: string) {
  const [major = Number.NaN, minor = Number.NaN, patch = Number.NaN] = version.split('.').map(Number)
  if (!(minor < 100 && patch < 100)) throw new Error(`No build number for version ${version}`)
  return major * 10_000 + minor * 100 + patch
}
