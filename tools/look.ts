// `npm run look -- nurse /pro /tasks`: pictures of pages side by side in one file, and the faults found on them.
import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { type Browser, chromium } from '@playwright/test';
import { findAlikeButtons, findAxeFaults, findBrokenWords, findLayoutFaults } from '../e2e/pages/faults';
import { type Look, looks, Visit, visitors } from '../e2e/pages/visit';
import { startSandbox } from '../sandbox/server';
import { buildForSandbox, findBrowser } from './installed.mjs';

const usage = `npm run look -- <who> <location> [<location> ...]

  <who>         ${visitors.join(', ')}
  --widths 360  only these widths instead of 320,360,1280, to read what is written small
  --no-build    takes what was built last, without asking whether it is up to date`;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    'no-build': { type: 'boolean', default: false },
    widths: { type: 'string', default: '320,360,1280' },
  },
});
/**
 * The first word is who looks, all others are locations. Without any words `visitor` is the empty
 * string, which ends in the usage text below.
 */
const [visitor = '', ...locations] = positionals;
const widths = values.widths.split(',').map(Number);
// `Number` makes 0 of an empty piece and NaN of a word, and neither is above 0: so `360,,1280`
// shows the usage as well.
if (!visitors.includes(visitor) || locations.length === 0 || !widths.every((width) => width > 0)) {
  console.error(usage);
  process.exit(1);
}

// This has to be done before `lookAround`, whose backends serve what lies in `dist`.
if (!values['no-build']) buildForSandbox();

/**
 * `width` is that of the window when the picture was taken; `layOut` gets the same records and
 * puts the shown width in its place. `source` holds the whole picture as a data URL, so that the
 * page that lays them out loads no files.
 */
interface Picture {
  caption: string;
  width: number;
  source: string;
}

/** Opens every location in one theme and language, and answers a row of pictures for each. */
async function lookAround(browser: Browser, look: Look): Promise<Picture[][]> {
  // A backend for each, or the second sign-in would end the first one.
  const sandbox = await startSandbox({ appFolder: 'dist' });
  const visit = await Visit.start(browser, sandbox, visitor, look);
  const rows: Picture[][] = [];
  // One visit goes through the locations in turn, so that the rows stand in the order of
  // `locations`: the end of this file pairs light and dark rows by that index.
  for (const location of locations) {
    const reached = await visit.goTo(location);
    // A set, as the same fault may be found again. Those that depend on the width carry it in
    // their text and so are told for each width.
    const faults = new Set<string>();
    if (reached !== location) faults.add(`leads to ${reached}`);
    const row: Picture[] = [];
    for (const width of widths) {
      await visit.unroll(width);
      const source = (await visit.page.screenshot()).toString('base64');
      row.push({ caption: `${location} ${width}`, width, source: `data:image/png;base64,${source}` });
      for (const fault of [...(await findLayoutFaults(visit.page)), ...(await findBrokenWords(visit.page))])
        faults.add(`${width} pixels wide: ${fault}`);
      // These two checks run once for each location, at the first width given: 320 unless
      // `--widths` says otherwise.
      if (width !== widths[0]) continue;
      for (const fault of [...(await findAxeFaults(visit.page)), ...(await findAlikeButtons(visit.page))])
        faults.add(fault);
    }
    await visit.setLetters(200);
    await visit.unroll(360);
    const large = (await visit.page.screenshot()).toString('base64');
    row.push({
      caption: `${location}, letters at 200 %`,
      width: 360,
      source: `data:image/png;base64,${large}`,
    });
    for (const fault of [...(await findLayoutFaults(visit.page)), ...(await findBrokenWords(visit.page))])
      faults.add(`letters at 200 %: ${fault}`);
    // The next location uses the same visit and would otherwise be pictured with large letters at
    // every width.
    await visit.setLetters(100);
    for (const complaint of visit.complaints) faults.add(`console: ${complaint}`);
    const { language, theme } = looks[look];
    // Both themes are looked at simultaneously. Nothing is awaited from here to the last fault, so
    // that their reports don't mix.
    console.log(`${location}, ${language}, ${theme}: ${faults.size === 0 ? 'no faults' : ''}`);
    for (const fault of faults) console.log(`  ${fault}`);
    rows.push(row);
  }
  await visit.end();
  await sandbox.close();
  return rows;
}

/** A wide window shows at half its size, so that the small ones stay readable beside it. */
const shownWidth = (width: number) => (width > 800 ? width / 2 : width);

/** A longer page goes on beside itself, as the columns of a newspaper do. */
const longestColumn = 1500;

/** Lays the pictures in as many rows as make the whole most nearly square, which is what screens show best. */
async function layOut(browser: Browser, pictures: Picture[], file: string): Promise<void> {
  const page = await browser.newPage({ viewport: { width: 320, height: 320 } });
  await page.setContent(`<style>
    body { margin: 0; display: flex; flex-wrap: wrap; align-items: start; gap: 12px; padding: 12px; box-sizing: border-box;
      background: #888; font: 16px sans-serif }
    figure { margin: 0 }
    figure div { overflow: hidden }
    img { display: block }
  </style>`);
  // This function runs in the browser and can't see the constants of this file, so the shown
  // widths and the longest column are handed over as its argument.
  await page.evaluate(
    async ({ shown, longest }) => {
      for (const { caption, width, source } of shown) {
        const image = new Image(width);
        image.src = source;
        // Before the image is decoded its natural size may still be 0, and the height could not be
        // reckoned.
        await image.decode();
        // A picture of 1280 by 4000 pixels is shown 640 wide and thus 2000 high: it becomes one
        // column of 1500 and one of 500.
        const height = (image.naturalHeight * width) / image.naturalWidth;
        for (let top = 0; top < height; top += longest) {
          const column = document.createElement('div');
          column.style.height = `${Math.min(longest, height - top)}px`;
          const part = image.cloneNode() as HTMLImageElement;
          // Each column holds the whole picture, moved up by what the earlier columns show; the
          // hidden overflow cuts off the rest.
          part.style.marginTop = `${-top}px`;
          column.append(part);
          const figure = document.createElement('figure');
          figure.append(top === 0 ? caption : '…', column);
          document.body.append(figure);
        }
      }
      // Tries widths from 700 to 6600 pixels. Reading the sizes right after setting the width
      // makes the browser lay out the page anew each time.
      const sizes = Array.from({ length: 60 }, (_, index) => {
        const width = 700 + index * 100;
        document.body.style.width = `${width}px`;
        return { width, longestSide: Math.max(document.body.scrollWidth, document.body.offsetHeight) };
      });
      // The smallest longest side wins; among equals the sort keeps the order, and so the
      // narrowest comes first.
      sizes.sort((one, other) => one.longestSide - other.longestSide);
      document.body.style.width = `${sizes[0]?.width}px`;
    },
    {
      shown: pictures.map((picture) => ({ ...picture, width: shownWidth(picture.width) })),
      longest: longestColumn,
    },
  );
  await page.locator('body').screenshot({ path: file });
}

const browser = await chromium.launch({ executablePath: findBrowser() ?? undefined });
const [light, dark] = await Promise.all([lookAround(browser, 'light'), lookAround(browser, 'dark')]);
/**
 * `nurse /pro /tasks` becomes `nurse_pro_tasks`.
 */
const name = [visitor, ...locations].join('').replace(/\W+/g, '_');
// No file system takes longer names.
const file = `.look/${name.slice(0, 200)}.png`;
mkdirSync('.look', { recursive: true });
// For each location the light row comes first, then the dark one.
await layOut(
  browser,
  locations.flatMap((_, index) => [...(light[index] ?? []), ...(dark[index] ?? [])]),
  file,
);
await browser.close();
console.log(`\n${file}`);
process.exit();
