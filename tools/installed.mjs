import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, readdirSync, statSync, utimesSync } from 'node:fs';
import { join } from 'node:path';

/** Runs a command in this terminal; when it fails, so does everything that would follow. */
export function run(command, ...args) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit' });
  if (error) throw error;
  if (status !== 0) process.exit(status ?? 1);
}

/** Installs the packages when they are missing or older than the list of them. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json';
  const isCurrent =
    existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs;
  if (!isCurrent) run('npm', 'ci', '--no-audit', '--no-fund');
}

const isBuiltFrom = [
  'src',
  'contract',
  'assets',
  'tools',
  'index.html',
  'vite.config.ts',
  'package-lock.json',
  '.env.sandbox',
];

/** When something below a path was last changed; a folder tells of what was removed from it. */
function changedAt(path) {
  const found = statSync(path, { throwIfNoEntry: false });
  if (!found?.isDirectory()) return found?.mtimeMs ?? 0;
  return Math.max(found.mtimeMs, ...readdirSync(path).map((name) => changedAt(join(path, name))));
}

/** Builds the application for the backend on this machine, unless nothing has changed since. */
export function buildForSandbox() {
  const built = 'dist/service_worker.js';
  // A real build has no such list.
  const isForSandbox = existsSync('dist/.vite/manifest.json');
  if (isForSandbox && changedAt(built) > Math.max(...isBuiltFrom.map(changedAt))) return;
  const start = new Date();
  run('npx', 'vite', 'build', '--mode', 'sandbox', '--logLevel', 'warn');
  // What was changed meanwhile may be missing in it.
  utimesSync(built, start, start);
}

const browserNames = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

/** The Chromium of this machine: the one that the setting CHROMIUM names, or one on the path. */
export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  for (const name of browserNames) {
    try {
      return execFileSync('which', [name], { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();
    } catch {}
  }
  return null;
}
