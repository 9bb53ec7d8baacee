import { useState } from 'react'
import type { Examples } from '../../../gallery/examples'
import { Button } from '../Button'
import { FadeSwitch } from './FadeSwitch'

const questions = ['Wie zufrieden bist Du mit der Tankstelle?', 'Was hat Dir an ihr gefallen?']

function Questions() {
  const [step, setStep] = useState(0)
  return (
    <FadeSwitch step={step}>
      <p style={{ marginBottom: 12 }}>{questions[step]}</p>
      <Button onClick={() => setStep(1 - step)}>{step ? 'Zurück' : 'Weiter'}</Button>
    </FadeSwitch>
  )
}

export default { 'FadeSwitch between two steps': <Questions /> } satisfies Examples
