import type { Feature } from './backEnds.ts'

const cities =
  'Aachen Augsburg Berlin Bielefeld Bochum Bonn Braunschweig Bremen Chemnitz Dortmund Dresden Duisburg Düsseldorf Erfurt Essen Frankfurt Freiburg Gelsenkirchen Göttingen Halle Hamburg Hannover Heidelberg Karlsruhe Kassel Kiel Koblenz Köln Königswinter Krefeld Leipzig Leverkusen Lübeck Magdeburg Mainz Mannheim Mönchengladbach München Münster Nürnberg Oberhausen Oldenburg Osnabrück Potsdam Regensburg Rostock Saarbrücken Solingen Stuttgart Ulm Wiesbaden Wuppertal Würzburg'
    .split(' ')
    .map((value, at) => ({ code: value.toUpperCase(), value, order: at + 1 }))

/** Reference data that a search changes; all else is among the examples. */
export const reference: Feature = ({ platform }) => {
  platform.get('/dictionaries/CITIES', ({ req, json }) => {
    const typed = (req.query('firstLetters') ?? '').toLowerCase()
    return json(cities.filter(({ value }) => value.toLowerCase().startsWith(typed)))
  })
}
