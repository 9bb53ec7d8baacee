import type { Examples } from '../../../gallery/examples'
import { Card } from '../Card'
import { LinkifiedText } from '../LinkifiedText'
import { Price } from '../Price'
import { Carousel } from './Carousel'
import { ColumnList } from './ColumnList'
import { ItemList } from './ItemList'
import { LabelRow } from './LabelRow'
import { SectionCard } from './SectionCard'

const numbers = Array.from({ length: 10_000 }, (_, at) => at + 1)

export default {
  'Menu and facts': (
    <Card>
      <LabelRow icon="core/notifications_icon" label="Nachrichten" count={2} onClick={() => {}} />
      <LabelRow label="Name" value="Miriam Hoffmann" onClick={() => {}} />
      <LabelRow label="Mitglied seit" value="14.03.2021" />
      <LabelRow label="Anmelden mit Apple" value="Trennen" alert onClick={() => {}} />
    </Card>
  ),
  'Rows that belong together': (
    <SectionCard title="Kontakt">
      <LabelRow label="E-Mail" value="miriam.hoffmann@example.com" />
      <LabelRow label="Telefonnummer" value="+49 151 12345678" onClick={() => {}} />
    </SectionCard>
  ),
  Carousel: (
    <Carousel label="Coupons" items={numbers.slice(0, 4)} id={(number) => number} dots>
      {(number) => <Card onClick={() => {}}>Karte {number}</Card>}
    </Carousel>
  ),
  'Prices and links': (
    <>
      <p>
        <Price parts={[{ points: 1250 }, { money: 4.5 }]} quantity={2} />
      </p>
      <LinkifiedText>{'Fragen? 0251-1234567 oder hilfe@ruvo.example\nhttps://ruvo.example/hilfe'}</LinkifiedText>
    </>
  ),
  'Cards, in two columns on a large screen': (
    <ColumnList items={numbers.slice(0, 3)} id={(number) => number} gap={12}>
      {(number) => <Card>Karte {number}</Card>}
    </ColumnList>
  ),
  'Ten thousand rows': (
    <div style={{ height: 200, overflow: 'auto' }}>
      <ItemList items={numbers} id={(number) => number} gap={8}>
        {(number) => <LabelRow label={`Zeile ${number}`} onClick={() => {}} />}
      </ItemList>
    </div>
  ),
} satisfies Examples
