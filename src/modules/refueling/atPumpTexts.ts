/** Where the words of an edition are. */
export type AtPumpTexts = 'refueling.at_pump.setup' | 'ext.refueling.at_pump.setup'
