import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseEnv } from 'node:util';
import type { Plugin } from 'vite';

const address = (protocol: string) => ({
  isGood: (text: string) => new RegExp(`^(${protocol}://[^\\s/]+|/(?!/))\\S*$`).test(text),
  what: `an address that begins with ${protocol}://, or with / for one behind the application's own`,
});

/** Without one of these nobody could sign in, or call, or find help where the application can't send for it. */
const needed = {
  VITE_BACKEND_URL: address('https'),
  VITE_BACKEND_KEY: { isGood: (text: string) => text.trim() !== '', what: "the backend's publishable key" },
  VITE_SERVICE_URL: address('https'),
  VITE_CALL_URL: address('wss'),
  VITE_EMERGENCY_NUMBERS: {
    isGood: (text: string) => text.split(',').every((number) => /^\s*\+?\d[\d ]+$/.test(number)),
    what: 'the public emergency numbers, separated by commas',
  },
};

/** With some of these the application would offer what never arrives. */
const push = [
  'VITE_PUSH_API_KEY',
  'VITE_PUSH_APP_ID',
  'VITE_PUSH_SENDER_ID',
  'VITE_PUSH_PROJECT_ID',
  'VITE_PUSH_KEY',
];

/** What keeps a build with these settings from being put into service, a line for each. */
export function wrongSettings(given: Record<string, string | undefined>): string[] {
  const wrong = Object.entries(needed)
    .filter(([name, { isGood }]) => !isGood(given[name] ?? ''))
    .map(([name, { what }]) => `${name} ${given[name] ? `is "${given[name]}", not` : 'is missing:'} ${what}`);
  const missing = push.filter((name) => !given[name]?.trim());
  if (missing.length < push.length)
    for (const name of missing) wrong.push(`${name} is missing: the push service needs all five or none`);
  return wrong;
}

/** What was given for this build: not what stands in `.env`, where examples and leftovers lie. */
function givenSettings(env: Record<string, string>, folder: string, mode: string) {
  const files = ['.env.local', `.env.${mode}`, `.env.${mode}.local`].map((name) => join(folder, name));
  const given = files.filter(existsSync).map((file) => parseEnv(readFileSync(file, 'utf8')));
  const isGiven = (name: string) => [process.env, ...given].some((settings) => name in settings);
  return Object.fromEntries(Object.entries(env).filter(([name]) => isGiven(name)));
}

/** What `npm start` and the tests are built with stands in `.env.sandbox`; every other build is a real one. */
export const checkedSettings: Plugin = {
  name: 'checked-settings',
  apply: 'build',
  configResolved({ mode, env, envDir }) {
    const wrong = mode === 'sandbox' ? [] : wrongSettings(givenSettings(env, envDir || '.', mode));
    if (wrong.length === 0) return;
    console.error(`
This build can't be put into service:

  ${wrong.join('\n  ')}

The README says more under "A real build". To try or test the application, no build is needed:
npm start, npx playwright test and npm run look make their own.
`);
    process.exit(1);
  },
};
