const deepest = 32;

const isWithin = (levels: number, value: unknown): boolean =>
  typeof value !== 'object' ||
  value === null ||
  (levels > 0 && Object.values(value).every((each) => isWithin(levels - 1, each)));

/** What came along. Nothing asks for more levels, and what nobody can write down again could never be saved. */
export function readJson(text: string, revive?: (key: string, value: unknown) => unknown): unknown {
  const value: unknown = JSON.parse(text, revive);
  if (!isWithin(deepest, value)) throw new SyntaxError('Too many levels');
  return value;
}
