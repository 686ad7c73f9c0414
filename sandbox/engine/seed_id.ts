import { createHash } from 'node:crypto';

/** The id of a seeded row, the same at every start: `seedId('patient Grâce')`. */
export function seedId(name: string): string {
  const hex = createHash('sha256').update(name).digest('hex');
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-5${hex.slice(13, 16)}-8${hex.slice(17, 20)}-${hex.slice(20, 32)}`;
}
