import type { Examples } from '../../gallery/examples'
import { Card } from './Card'
import { FittedLinesText } from './FittedLinesText'

const words = 'Zwei Karten für das Spiel, mit Fahrt im Bus, Getränken und einem Platz am Spielfeldrand.'
const card = { display: 'flex', flexDirection: 'column', height: '8rem', gap: 4 } as const

export default {
  'FittedLinesText, under a short and a long name': (
    <div style={{ display: 'grid', gridTemplateColumns: '1fr 1fr', gap: 12 }}>
      {['Stadion', 'Ein Abend im Stadion mit Freunden'].map((name) => (
        <Card key={name}>
          <div style={card}>
            <strong>{name}</strong>
            <FittedLinesText>{words}</FittedLinesText>
          </div>
        </Card>
      ))}
    </div>
  ),
} satisfies Examples
