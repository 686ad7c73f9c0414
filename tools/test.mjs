// `npm test`: types and style, rules, budgets, and the journeys of users in a real browser.
import { findBrowser, installPackages, run } from './installed.mjs';

installPackages();
run('npm', 'run', 'check');
run('npm', 'run', 'unit');
if (!findBrowser()) {
  console.error(
    'The rest needs Chromium: install the package "chromium", or name one in the setting CHROMIUM.',
  );
  process.exit(1);
}
run('npm', 'run', 'budget', '--', '--bytes');
run('npm', 'run', 'journeys');
