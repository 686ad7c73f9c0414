// `npm run budget`: what the production build costs on a weak phone and a slow line. Fails past its bytes and requests.
// With `--bytes` it measures only these, not the times, which decide nothing.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { type Browser, chromium, type Request } from '@playwright/test';
import react from '@vitejs/plugin-react';
import { build, type Plugin } from 'vite';
import { startSandbox } from '../sandbox/server';
import { weighVideoCall } from './call_weight';
import { buildForSandbox, findBrowser } from './installed.mjs';
import { oldestBrowser } from './older_browsers';
import { compareStarts } from './start_cost';

const signInLimit = { kilobytes: 127, requests: 15 };
const signedInLimit = 200;
const startLimit = 20;
/** The files that many pages share, by name: what other pages than the home page stand on, and forms besides. */
const sharedLimits = { pages: 24, form: 24 };
const pageLimit = 40;
const updateLimit = 50;
/** An hour of a video call, for each of the two. */
const videoLimit = 150;
/** How much longer than a bare React page the sign-in page takes until it can be filled in, and until it signs in. */
const slownessLimits = { 'filled in': 1.2, 'signs in': 1.5 };
const runs = 3;

let isWithin = true;
/** Whatever else the machine does changes times: they are only shown, and decide nothing. */
function report(what: string, value: number, limit: number, unit: string, isTime = false): void {
  const isFine = value <= limit;
  isWithin &&= isFine || isTime;
  console.log(`${isFine ? ' ' : '!'} ${what.padEnd(52)} ${value.toFixed(1).padStart(7)} of ${limit} ${unit}`);
}

/** What one visit of the sign-in page loads. */
async function weighSignIn(browser: Browser, url: string): Promise<void> {
  const context = await browser.newContext({ serviceWorkers: 'block' });
  const page = await context.newPage();
  const finished: Request[] = [];
  page.on('requestfinished', (request) => finished.push(request));
  await page.goto(`${url}/#/sign-in`, { waitUntil: 'networkidle' });
  await page.locator('input[type=password]').focus();
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(500);
  // The page holds a script too, the map of all files, which grows with each of them.
  const code = finished.filter((request) => /(\/|\.js|\.css)$/.test(new URL(request.url()).pathname));
  const sizes = await Promise.all(code.map((request) => request.sizes()));
  const bytes = sizes.reduce((sum, { responseBodySize }) => sum + responseBodySize, 0);
  await context.close();
  report('Sign-in page with scripts and styles', bytes / 1024, signInLimit.kilobytes, 'KB');
  report('Sign-in page: requests', finished.length, signInLimit.requests, '');
}

/** What the README recommends against what many hosts offer; on a slow line each request counts. */
async function weighAddresses(browser: Browser): Promise<void> {
  const { own, other } = await compareStarts(browser);
  report('From the sign-in to the home page: requests', own.requests, startLimit, '');
  console.log(`  with a backend at another address: ${other.requests}`);
  console.log(`  at 400 kbit/s: ${own.seconds.toFixed(1)} s, and ${other.seconds.toFixed(1)} s`);
}

interface Chunk {
  file: string;
  name?: string;
  imports?: string[];
  dynamicImports?: string[];
  css?: string[];
  isDynamicEntry?: boolean;
}

/** Files that need each other run in an order that nobody chose, and some pages then fail to open. */
function findCircle(chunks: Record<string, Chunk>): string[] | null {
  const done = new Set<string>();
  const follow = (name: string, way: string[]): string[] | null => {
    if (way.includes(name)) return [...way.slice(way.indexOf(name)), name];
    if (done.has(name)) return null;
    for (const imported of chunks[name]?.imports ?? []) {
      const circle = follow(imported, [...way, name]);
      if (circle) return circle;
    }
    done.add(name);
    return null;
  };
  for (const name of Object.keys(chunks)) {
    const circle = follow(name, []);
    if (circle) return circle;
  }
  return null;
}

const weigh = (file: string, folder = 'dist') => gzipSync(readFileSync(`${folder}/${file}`)).length / 1024;

const weighAll = (files: Iterable<string>, folder?: string) =>
  [...files].reduce((sum, file) => sum + weigh(file, folder), 0);

/** What everybody loads who signs in, and what other pages add to that. */
function weighPages(): void {
  const chunks: Record<string, Chunk> = JSON.parse(readFileSync('dist/.vite/manifest.json', 'utf8'));
  const circle = findCircle(chunks);
  if (circle) {
    isWithin = false;
    console.log(`! These files need each other: ${circle.join(' > ')}`);
  }
  const filesOf = (name: string, found = new Set<string>()): Set<string> => {
    const chunk = chunks[name];
    if (!chunk || found.has(chunk.file)) return found;
    for (const file of [chunk.file, ...(chunk.css ?? [])]) found.add(file);
    for (const imported of chunk.imports ?? []) filesOf(imported, found);
    return found;
  };
  // What hangs on the first file as well is loaded only by whoever opens it.
  const isOpened = (name: string) => /_page\.tsx$|(ask_to|after)_sign_out/.test(name);
  const next = (chunks['index.html']?.dynamicImports ?? []).filter((name) => !isOpened(name));
  const common = ['index.html', ...next];
  const known = new Set(common.flatMap((name) => [...filesOf(name)]));
  report('Everything up to the home page', weighAll(known), signedInLimit, 'KB');
  for (const [shared, limit] of Object.entries(sharedLimits)) {
    const chunk = Object.keys(chunks).find((name) => chunks[name]?.name === shared) ?? '';
    const files = [...filesOf(chunk)].filter((file) => !known.has(file));
    report(`What many share: ${shared}`, weighAll(files), limit, 'KB');
    for (const file of files) known.add(file);
  }
  const pages = Object.entries(chunks)
    .filter(([name, chunk]) => chunk.isDynamicEntry && /_(page|screen|wizard)\.tsx$/.test(name))
    .map(([name]) => ({
      name: name.replace(/^.*\//, '').replace('.tsx', ''),
      kilobytes: weighAll([...filesOf(name)].filter((file) => !known.has(file))),
    }))
    .sort((one, other) => other.kilobytes - one.kilobytes);
  for (const { name, kilobytes } of pages.slice(0, 5))
    report(`Own files of ${name}`, kilobytes, pageLimit, 'KB');
}

/** A word of a view that many pages share, and of one that the first page needs too. */
const changedWords = {
  app_top_bar: ["'Retour'", "'Revenir'"],
  button: ["type = 'button'", "type = 'submit'"],
} as const;

/** What a phone that has opened everything loads again when one word of such a view has changed. */
async function weighUpdate(view: keyof typeof changedWords): Promise<void> {
  const folder = 'dist/.next';
  const [word, other] = changedWords[view];
  const changeWord: Plugin = {
    name: 'change-word',
    enforce: 'pre',
    transform: (code, file) => (file.endsWith(`/${view}.tsx`) ? code.replace(word, other) : null),
  };
  await build({
    mode: 'sandbox',
    logLevel: 'error',
    plugins: [changeWord],
    build: { outDir: folder, emptyOutDir: true },
  });
  const renamed = readdirSync(`${folder}/assets`).filter((file) => !existsSync(`dist/assets/${file}`));
  if (renamed.length === 0) throw new Error('No word was changed');
  const files = ['index.html', 'files.json', ...renamed.map((file) => `assets/${file}`)];
  report(
    `An update by one word of ${view}: ${renamed.length} renamed`,
    weighAll(files, folder),
    updateLimit,
    'KB',
  );
}

const lines = {
  'full speed': null,
  '400 kbit/s, 400 ms': { latency: 400, downloadThroughput: 50_000, uploadThroughput: 50_000 },
};

/** Runs in the page. Each mark is set in a task of its own, when the page is free to take what is typed. */
const markWhenUsable = `
  const mark = (name, field) => {
    const look = () =>
      document.querySelector(field) ? setTimeout(() => performance.mark(name)) : requestAnimationFrame(look);
    look();
  };
  mark('filled in', 'input[type=password]');
  mark('signs in', '#root input[type=password]');
`;

type Times = Record<keyof typeof slownessLimits, number>;

/** Milliseconds on a processor slowed 6 times. */
async function timeUntilUsable(browser: Browser, address: string, line: (typeof lines)[keyof typeof lines]) {
  const context = await browser.newContext({ serviceWorkers: 'block' });
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  if (line) await devtools.send('Network.emulateNetworkConditions', { offline: false, ...line });
  await page.addInitScript({ content: markWhenUsable });
  await page.goto(address, { waitUntil: 'commit' });
  await page.waitForFunction(() => performance.getEntriesByName('signs in').length > 0);
  const marks = await page.evaluate(() =>
    performance.getEntriesByType('mark').map(({ name, startTime }) => [name, startTime]),
  );
  await context.close();
  return Object.fromEntries(marks) as Times;
}

const median = (values: number[]) => values.sort((one, other) => one - other)[values.length >> 1] ?? 0;

async function compareSpeed(browser: Browser, url: string): Promise<void> {
  const folder = 'dist/.bare';
  await build({
    configFile: false,
    root: 'tools/bare',
    logLevel: 'error',
    plugins: [react()],
    build: { outDir: `../../${folder}`, target: oldestBrowser, emptyOutDir: true },
  });
  const bare = await startSandbox({ appFolder: folder });
  for (const [name, line] of Object.entries(lines)) {
    const times = { own: [] as Times[], bare: [] as Times[] };
    for (let run = 0; run < runs; run += 1) {
      times.own.push(await timeUntilUsable(browser, `${url}/#/sign-in`, line));
      times.bare.push(await timeUntilUsable(browser, bare.url, line));
    }
    const least = median(times.bare.map((each) => each['signs in']));
    for (const [what, limit] of Object.entries(slownessLimits)) {
      const own = median(times.own.map((each) => each[what as keyof Times]));
      report(
        `Sign-in page ${what} against bare React, ${name}`,
        own / least,
        limit,
        `(${Math.round(own)} / ${Math.round(least)} ms)`,
        true,
      );
    }
  }
  await bare.close();
}

buildForSandbox();
const sandbox = await startSandbox({ appFolder: 'dist' });
const browser = await chromium.launch({ executablePath: findBrowser() ?? undefined });
await weighSignIn(browser, sandbox.url);
await weighAddresses(browser);
weighPages();
for (const view of ['app_top_bar', 'button'] as const) await weighUpdate(view);
for (const megabytes of await weighVideoCall(sandbox.url))
  report('An hour of video, sent and received', megabytes, videoLimit, 'MB');
// Times decide nothing, not even on a machine that is too slow to take them.
if (!process.argv.includes('--bytes')) {
  await compareSpeed(browser, sandbox.url).catch((failure: Error) =>
    console.log(`  The times could not be taken: ${failure.message}`),
  );
}
await browser.close();
await sandbox.close();
process.exit(isWithin ? 0 : 1);
