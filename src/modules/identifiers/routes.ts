import { route, sheet } from '../../core/navigation/route'

/** Answers the text of the code that was read. */
export const identifierScanner = route<void, string>('identifierScanner')
/** A step between the log-in and the main menu; answers true when it is done. */
export const extIdentifiersSetup = route<void, boolean>('extIdentifiersSetup', { first: true })
/** The way back from the partner, with the code that links his card. */
export const extIdentifierAdd = route<{ code: string }>('extIdentifierAdd', { secret: true, first: true })

export const identifiers = sheet('identifiers')
export const identifierAdd = sheet('identifierAdd', { draggable: false })
