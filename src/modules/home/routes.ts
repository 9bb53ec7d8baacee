import { route, sheet } from '../../core/navigation/route'

export interface MainMenuArguments {
  /** 0 for the first tab. */
  initialTab: number
}

export const mainMenu = route<MainMenuArguments | void>('mainMenu', { transition: 'fade' })
export const mainMenuHome = route('mainMenuHome', { key: 'home_screen', transition: 'fade' })
export const mainMenuMore = route('mainMenuMore', { key: 'more_menu_screen', transition: 'fade' })
export const settings = route('settings')
export const consents = route('consents')
export const licenses = route('licenses')

export const getHelp = sheet('getHelp')
export const languageSelection = sheet('languageSelection')
export const programSelection = sheet('programSelection', { draggable: false })
