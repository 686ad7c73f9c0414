import { expect, test } from 'vitest';

const sources = import.meta.glob<string>(['/src/**/*.{ts,tsx}', '!**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
});

const text = /('(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*"|`(?:[^`\\]|\\.)*`)/.source;
const pairs = new RegExp(`(?:\\b\\w+\\(|\\[)\\s*${text},\\s*${text}\\s*,?\\s*[)\\],]`, 'g');
const french = /[éèêàçùôœ]|\b(le|la|les|des|du|une|un|votre|vos|vous|est|et|avec|pour|pas|ne|de)\b/i;

test('French stands first, and English behind it', () => {
  const swapped = Object.values(sources).flatMap((source) =>
    [...source.matchAll(pairs)]
      .filter(([, first = '', second = '']) => french.test(second) && !french.test(first))
      .map(([found]) => found)
      .filter((found) => !found.includes('${pickLocalized(')),
  );
  expect(swapped).toEqual([]);
});
