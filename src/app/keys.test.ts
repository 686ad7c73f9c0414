import { expect, test } from 'vitest';

const files = import.meta.glob<Record<string, unknown>>(['../{core,features}/**/*.ts', '!**/*.test.ts']);

test('what is read of one patient never passes for that of another', { timeout: 60_000 }, async () => {
  const keys: string[] = [];
  for (const load of Object.values(files)) {
    for (const [name, make] of Object.entries(await load().catch(() => ({})))) {
      if (!name.endsWith('Provider') || typeof make !== 'function' || !/^\(?patientId\b/.test(String(make)))
        continue;
      const { queryKey } = make('patient-1') ?? {};
      if (queryKey) keys.push(JSON.stringify(queryKey));
    }
  }
  expect(keys.length).toBeGreaterThan(30);
  expect(keys.filter((key) => !key.includes('patient-1'))).toEqual([]);
});

const sources = import.meta.glob<string>(['/src/**/*.{ts,tsx}', '!**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
});

test('nor does what is read of one dose, result or conversation', () => {
  const provider =
    /(\w+Provider) = \((\w+): string[^)]*\) =>\s*(?:infiniteQ|q)ueryOptions\(\{\s*queryKey: (\[[^\]]*\])/g;
  const providers = Object.values(sources).flatMap((source) => [...source.matchAll(provider)]);
  expect(providers.length).toBeGreaterThan(80);
  expect(providers.filter(([, , id = '', key]) => !key?.includes(id)).map(([, name]) => name)).toEqual([]);
});
