// The quiet map under the stations, for MapLibre and vector tiles after the OpenMapTiles scheme. The view that shows it
// sets the address of the source `map`. No glyphs are named: so the labels are in the app's own typeface.

interface MapColours {
  land: string
  house: string
  park: string
  water: string
  road: string
  edge: string
  mainRoad: string
  mainEdge: string
  rail: string
  border: string
  text: string
  parkText: string
  waterText: string
}

const light: MapColours = {
  land: '#EEF2F8',
  house: '#E2E8F1',
  park: '#D5EBDA',
  water: '#B9D8FB',
  road: '#FFFFFF',
  edge: '#D3DCEA',
  mainRoad: '#FDF0D2',
  mainEdge: '#E3C9A6',
  rail: '#C9D3E1',
  border: '#9FB0C9',
  text: '#4A5874',
  parkText: '#3F7A55',
  waterText: '#2F6FB5',
}
const dark: MapColours = {
  land: '#0B2A66',
  house: '#12337A',
  park: '#12455A',
  water: '#061B47',
  road: '#2A4F9C',
  edge: '#0A2459',
  mainRoad: '#4A70BD',
  mainEdge: '#0A2459',
  rail: '#24458C',
  border: '#6F8FCB',
  text: '#D9E5FA',
  parkText: '#8FD3A8',
  waterText: '#8FB8EE',
}

/** Wider the nearer one looks. */
const width = (far: number, near: number) => ['interpolate', ['exponential', 1.5], ['zoom'], 10, far, 18, near]
const classes = (...names: string[]) => ['in', ['get', 'class'], ['literal', names]]
const name = ['coalesce', ['get', 'name:de'], ['get', 'name']]

function style(colours: MapColours) {
  const layer = (id: string, type: string, sourceLayer: string, rest: object) => ({
    id,
    type,
    source: 'map',
    'source-layer': sourceLayer,
    ...rest,
  })
  const fill = (id: string, sourceLayer: string, colour: string, rest: object = {}) =>
    layer(id, 'fill', sourceLayer, { paint: { 'fill-color': colour }, ...rest })
  const road = (id: string, filter: unknown, colour: string, size: unknown, minzoom = 0) =>
    layer(id, 'line', 'transportation', {
      filter,
      minzoom,
      layout: { 'line-cap': 'round', 'line-join': 'round' },
      paint: { 'line-color': colour, 'line-width': size },
    })
  const label = (id: string, sourceLayer: string, colour: string, size: unknown, rest: object = {}, layout = {}) =>
    layer(id, 'symbol', sourceLayer, {
      layout: {
        'text-field': name,
        'text-font': ['Corvane', 'Corvane Extended'],
        'text-size': size,
        'text-max-width': 8,
        ...layout,
      },
      paint: { 'text-color': colour, 'text-halo-color': colours.land, 'text-halo-width': 1.6 },
      ...rest,
    })
  const main = classes('motorway', 'trunk')
  const middle = classes('primary', 'secondary', 'tertiary')
  const small = classes('minor', 'service')
  return {
    version: 8,
    name: 'Ruvo Extras',
    sources: { map: { type: 'vector', url: '' } },
    layers: [
      { id: 'land', type: 'background', paint: { 'background-color': colours.land } },
      fill('green', 'landcover', colours.park, { filter: classes('wood', 'grass') }),
      fill('park', 'park', colours.park),
      fill('water', 'water', colours.water),
      layer('river', 'line', 'waterway', { paint: { 'line-color': colours.water, 'line-width': width(1, 12) } }),
      fill('house', 'building', colours.house, { minzoom: 14 }),
      road('rail', classes('rail', 'transit'), colours.rail, width(0.5, 3), 12),
      road('path', classes('path', 'track'), colours.road, width(0.3, 3), 15),
      road('small road edge', small, colours.edge, width(0.4, 16), 13),
      road('middle road edge', middle, colours.edge, width(1.4, 24)),
      road('main road edge', main, colours.mainEdge, width(2.4, 30)),
      road('small road', small, colours.road, width(0.2, 13), 13),
      road('middle road', middle, colours.road, width(0.9, 20)),
      layer('border', 'line', 'boundary', {
        paint: { 'line-color': colours.border, 'line-width': 1.2, 'line-dasharray': [4, 2] },
      }),
      road('main road', main, colours.mainRoad, width(1.6, 26)),
      label('road name', 'transportation_name', colours.text, 11, { minzoom: 14 }, { 'symbol-placement': 'line' }),
      label('water name', 'water_name', colours.waterText, 12),
      label('park name', 'park', colours.parkText, 12, { minzoom: 13 }),
      label('quarter', 'place', colours.text, 13, {
        minzoom: 11,
        filter: classes('suburb', 'quarter', 'neighbourhood'),
      }),
      label('village', 'place', colours.text, 13, { minzoom: 9, filter: classes('village', 'hamlet') }),
      label('town', 'place', colours.text, ['interpolate', ['linear'], ['zoom'], 6, 12, 14, 20], {
        filter: classes('city', 'town'),
      }),
    ],
  }
}

export const mapStyles = { light: style(light), dark: style(dark) }
