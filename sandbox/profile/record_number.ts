import type { Tables } from '../tables';

export function nextRecordNumber({ patients }: Tables): string {
  const numbers = patients.all().map(({ recordNumber }) => Number(recordNumber.replace('TVL-', '')));
  return `TVL-${Math.max(10_000_000, ...numbers) + 1}`;
}
