// Loaded together when the first of them opens: with poor reception, the way on needs no more files.
export { BenefitDetailsScreen } from './BenefitDetailsScreen'
export { BenefitsScreen } from './BenefitsScreen'
