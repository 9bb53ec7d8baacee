import { expect, test } from 'vitest'
import { discreetPath, filePath, path } from './path'

test('a value stays one segment, whatever it holds', () => {
  expect(path`/me/coupons/${42}/activate`).toBe('/me/coupons/42/activate')
  expect(path`/dictionaries/${'../me?x=1#/ä'}`).toBe('/dictionaries/..%2Fme%3Fx%3D1%23%2F%C3%A4')
  expect(() => path`/dictionaries/${'..'}`).toThrow(TypeError)
})

test('a file keeps its folders, but leaves none of them', () => {
  expect(filePath('coupons/a b.webp')).toBe('/files/coupons/a%20b.webp')
  expect(() => filePath('coupons/../../me')).toThrow(TypeError)
})

test('no report tells who the member is, or what he was sent', () => {
  const login = path`/customer-security-questions/${'erika@example.de'}/validate`
  expect(discreetPath(login)).toBe('/customer-security-questions/***/validate')
  expect(discreetPath(path`https://api/invitations/${'SOMMER'}`)).toBe('https://api/invitations/***')
})
