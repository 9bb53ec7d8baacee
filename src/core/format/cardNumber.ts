/** As it is printed on a loyalty card: "7046 0012 3456". */
export const formatCardNumber = (number: string) => number.replace(/(.{4})(?=.)/g, '$1 ')
