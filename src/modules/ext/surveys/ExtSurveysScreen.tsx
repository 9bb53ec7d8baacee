import { surveysScreen } from '../../surveys/surveysScreen'

export const ExtSurveysScreen = surveysScreen({ texts: 'ext.surveys' })
