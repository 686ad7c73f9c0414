import type { Plugin } from 'vite';

const address = (protocol: string) => ({
  isGood: (text: string) => new RegExp(`^(${protocol}://[^\\s/]+|/(?!/))\\S*$`).test(text),
  what: `an address that begins with ${protocol}://, or with / for one behind the application's own`,
});

/** Without one of these nobody could sign in, or call. */
const needed = {
  VITE_BACKEND_URL: address('https'),
  VITE_BACKEND_KEY: { isGood: (text: string) => text.trim() !== '', what: "the backend's publishable key" },
  VITE_SERVICE_URL: address('https'),
  VITE_CALL_URL: address('wss'),
};

/** What keeps a build with these settings from being put into service, a line for each. */
export const wrongSettings = (given: Record<string, string | undefined>): string[] =>
  Object.entries(needed)
    .filter(([name, { isGood }]) => !isGood(given[name] ?? ''))
    .map(([name, { what }]) => `${name} ${given[name] ? `is "${given[name]}", not` : 'is missing:'} ${what}`);

/** What `npm start` and the tests are built with stands in `.env.sandbox`; every other build is a real one. */
export const checkedSettings: Plugin = {
  name: 'checked-settings',
  apply: 'build',
  configResolved({ mode, env }) {
    const wrong = mode === 'sandbox' ? [] : wrongSettings(env);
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
