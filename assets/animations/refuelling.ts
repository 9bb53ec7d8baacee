import type { Colours } from '../draw.ts'
import { fuellingScene } from '../pictures/refuelling.ts'
import { type Layer, lottie } from './lottie.ts'

/** Fuel runs through the hose for as long as the pump does. */
export function refuelling(colours: Colours) {
  const { scenery, car, pump, hose } = fuellingScene(colours)
  const gulp = (start: number): Layer => ({
    line: hose,
    colour: colours.accent,
    width: 5,
    from: [
      { at: start, value: 0, leave: 1, arrive: 1 },
      { at: start + 12, value: 0, leave: 1, arrive: 1 },
      { at: start + 60, value: 1 },
    ],
    to: [
      { at: start, value: 0, leave: 1, arrive: 1 },
      { at: start + 48, value: 1 },
    ],
    opacity: [
      { at: start, value: 1, hold: true },
      { at: start + 58, value: 0, hold: true },
    ],
  })
  return lottie({
    width: 358,
    height: 330,
    frames: 90,
    layers: [
      { drawing: scenery },
      {
        drawing: car,
        move: [
          { at: 0, value: [0, 0] },
          { at: 45, value: [0, 1.5] },
          { at: 90, value: [0, 0] },
        ],
      },
      { drawing: pump },
      gulp(0),
      gulp(30),
    ],
  })
}
