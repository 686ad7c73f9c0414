import { readdirSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import type { Plugin } from 'vite';

/** The tables of questions in a file, or the functions that make them. */
const tablesIn = (source: string): string[] =>
  source
    .split(/^(?=(?:export )?(?:const|function) )/m)
    .filter((piece) => piece.includes('as const satisfies Questions'))
    .flatMap((piece) => /^(?:export )?(?:const|function) (\w+)/.exec(piece)?.[1] ?? []);

/** Hands all tables of questions of the application to a trial page, so that nobody needs to list them. */
export const questionTablesPlugin: Plugin = {
  name: 'question-tables',
  enforce: 'pre',
  load(id) {
    if (!id.endsWith('/question_tables.ts')) return null;
    const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) =>
      /(?<!\.test)\.tsx?$/.test(file),
    );
    const found = files.flatMap((file, index) => {
      const names = tablesIn(readFileSync(resolve('src', file), 'utf8'));
      const entries = names.map((name) => `'${file} ${name}': file${index}.asked_${name},`);
      const imported = `import * as file${index} from ${JSON.stringify(resolve('src', file))};`;
      return names.length > 0 ? [{ imported, entries }] : [];
    });
    return [
      ...found.map(({ imported }) => imported),
      'export const questionTables = {',
      ...found.flatMap(({ entries }) => entries),
      '};',
    ].join('\n');
  },
  transform(source, id) {
    const names = /\/src\/.*\.tsx?$/.test(id) ? tablesIn(source) : [];
    return names.length > 0
      ? `${source}\nexport { ${names.map((name) => `${name} as asked_${name}`).join(', ')} };`
      : null;
  },
};
