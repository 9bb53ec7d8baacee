/*
 * Checks the station search and the lookup by id through the sandbox's app, with the same headers
 * on each request.
 */
import { expect, test } from 'vitest'
import { createSandbox } from './sandbox.ts'
import { booked } from './stations.ts'

const { app } = createSandbox()
const headers = { 'X-VYR-Program-Code': 'DE_RUVO_EXTRAS', 'X-VYR-Channel': 'APP' }
/**
 * `found` comes from a header that counts the matches before the cut, so it can exceed the number
 * of stations returned.
 */
const around = async (radius: number) => {
  const place = 'address.latitude=50.9375&address.longitude=6.9603'
  const answer = await app.request(`/b2c/locations/view?${place}&radius=${radius}`, { headers })
  return { found: Number(answer.headers.get('X-Total-Count')), stations: await answer.json() }
}

test('where the members live, an answer is cut off, and the nearest station comes first', async () => {
  const wide = await around(40_000)
  expect(wide.found).toBeGreaterThan(400)
  expect(wide.stations).toHaveLength(200)
  const near = await around(5000)
  expect(near.found).toBeLessThan(200)
  // Both searches share a centre, so the nearest station must not depend on the radius.
  expect(near.stations[0]).toEqual(wide.stations[0])
})

test('the stations in the history can be looked up', async () => {
  for (const { locationId, location, locationName } of booked) {
    const answer = await app.request(`/b2c/locations/${locationId}`, { headers })
    expect(await answer.json()).toMatchObject({ code: location, name: locationName })
  }
})
