/** How the parts of a postal address are typed, and what the phone offers for them. */
export const addressInputs = {
  city: { kind: 'name', maxLength: 50, autoComplete: 'address-level2' },
  street: { kind: 'name', maxLength: 300, autoComplete: 'address-line1' },
  house: { kind: 'name', maxLength: 10, autoComplete: 'address-line2' },
  apartmentNumber: { kind: 'name', maxLength: 20, autoComplete: 'address-line3' },
  postalCode: { kind: 'name', maxLength: 10, autoComplete: 'postal-code' },
} as const
