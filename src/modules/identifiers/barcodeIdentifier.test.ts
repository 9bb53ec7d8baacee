import { expect, test } from 'vitest'
import { addLogOutput, logger, setLogLevel } from '../../core/device/logger'
import { barcodeIdentifierOf } from './barcodeIdentifier'

const log = logger('Test')

test.each([
  ['whole number with a prefix', '^(\\d+)$=>92$1', '927046001234'],
  ['first match alone, each "$1" filled', '(\\d)=>$1$1', '77046001234'],
  ['no match', '^(9)=>1', '7046001234'],
  ['empty replacement', '^(70)=>', '46001234'],
  ['a group that took no part', '^70|(x)=>$1-', '-46001234'],
  ['match that stands earlier by itself', '(?<=46)(0)=>5', '7046501234'],
  ['no rule', null, '7046001234'],
  ['no arrow', '^70', '7046001234'],
  ['two arrows', 'a=>b=>c', '7046001234'],
])('%s: %s', (_, rule, expected) => {
  expect(barcodeIdentifierOf('7046001234', rule, log)).toBe(expected)
})

test.each(['(=>1', '^70=>1'])('a rule that cannot be followed fails: %s', (rule) => {
  expect(() => barcodeIdentifierOf('7046001234', rule, log)).toThrow()
})

test('the log never has a whole card number', () => {
  const lines: string[] = []
  const end = addLogOutput(({ text }) => lines.push(text))
  setLogLevel('info')
  barcodeIdentifierOf('7046001234', '^(\\d+)$=>92$1', log)
  barcodeIdentifierOf('123', '^(1)=>1', log)
  setLogLevel('off')
  end()
  expect(lines[0]).toContain('1234 using format pattern')
  expect(lines.join()).not.toMatch(/\d{5}/)
})
