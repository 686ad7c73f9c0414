// Every path that `push` and `goTo` accept leads to a page: a feature's `routes.tsx` names it.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const quoted = (file, pattern) => [...readFileSync(file, 'utf8').matchAll(pattern)].map(([, path]) => path);

const paths = quoted('src/core/navigation/paths.ts', /^ {2}'(\/.*)',$/gm);
const routed = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((name) => name.endsWith('routes.tsx'))
  .flatMap((name) => quoted(join('src', name), /\broute\(\s*'([^']+)'/g));
const lost = paths.filter((path) => !routed.includes(path));
if (lost.length > 0 || paths.length === 0) {
  console.error(`No routes.tsx has a page for: ${lost.join(', ')}`);
  process.exit(1);
}
