import type { Examples } from '../../gallery/examples'
import { ChooseCard } from './ChooseCard'
import { DetailCard } from './DetailCard'
import { DoneNote } from './DoneNote'
import { Field } from './fields/field'
import { ScaleField } from './fields/ScaleField'
import { ImageCard } from './ImageCard'
import { TagChip } from './TagChip'

const answer = new Field('8')

export default {
  'ChooseCard, nothing chosen': (
    <ChooseCard title="Lieferadresse" addLabel="Lieferadresse hinzufügen" choose={() => {}} />
  ),
  'ChooseCard, chosen': (
    <ChooseCard title="Lieferadresse" addLabel="" choose={() => {}}>
      <p>Lindenallee 12, 48155 Münster</p>
    </ChooseCard>
  ),
  DetailCard: (
    <DetailCard title="Premium-Wäsche zum halben Preis" subtitle="Rund ums Auto" date="Gültig bis 30.06.2026">
      <p>An allen Stationen mit Waschanlage.</p>
    </DetailCard>
  ),
  DoneNote: <DoneNote>Aktiviert</DoneNote>,
  ImageCard: (
    <ImageCard file={null} title="Heißgetränk gratis zum Frühstück" onClick={() => {}}>
      Gültig bis 30.06.2026
    </ImageCard>
  ),
  TagChip: <TagChip>Waschanlage</TagChip>,
  ScaleField: <ScaleField label="Weiterempfehlung" field={answer} />,
} satisfies Examples
