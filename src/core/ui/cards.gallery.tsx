import type { Examples } from '../../gallery/examples'
import { ChooseCard } from './ChooseCard'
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
  ImageCard: (
    <ImageCard file={null} title="Heißgetränk gratis zum Frühstück" onClick={() => {}}>
      Gültig bis 30.06.2026
    </ImageCard>
  ),
  TagChip: <TagChip>Waschanlage</TagChip>,
  ScaleField: <ScaleField label="Weiterempfehlung" field={answer} />,
} satisfies Examples
