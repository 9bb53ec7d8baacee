/** What the programme calls its money, points and distances. The formatters read it; the back end's data fill it. */
interface Units {
  currencies: readonly { code: string; symbol: string | null }[]
  /** Of money that names no currency. */
  defaultCurrency: { symbol: string | null } | null
  pointTypes: readonly { code: string; value: string | null }[]
  imperial: boolean
}

export const units: Units = { currencies: [], defaultCurrency: null, pointTypes: [], imperial: false }
