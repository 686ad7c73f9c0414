/** Money is whole minor units. Halves of one go up, also where a binary fraction lies just below. */
export const roundMinor = (amount: number): number => Math.round(Number(amount.toFixed(6)));
