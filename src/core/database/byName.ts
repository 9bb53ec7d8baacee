/** Texts in the order in which a member looks for them: "Öl" stands under O, "eBike" under E. */
export const compareNames = (a: string | null, b: string | null) => (a ?? '').localeCompare(b ?? '')

export const byName = <T extends { name: string | null }>(all: readonly T[]) =>
  all.toSorted((a, b) => compareNames(a.name, b.name))
