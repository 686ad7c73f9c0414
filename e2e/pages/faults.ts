import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import type { AxeResults } from 'axe-core';

const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** What axe-core finds on the page that is open, each with the elements that it concerns. */
export async function findAxeFaults(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe);
  const { violations } = await page.evaluate(() =>
    (window as unknown as { axe: { run(): Promise<AxeResults> } }).axe.run(),
  );
  return violations.flatMap(({ id, help, nodes }) =>
    nodes.map(({ any, html }) => {
      const detail = id === 'color-contrast' ? ` (${any[0]?.data.contrastRatio})` : '';
      return `${id}: ${help}${detail}: ${html.replace(/\s+/g, ' ').slice(0, 160)}`;
    }),
  );
}

/** What can be pushed sideways on the page that is open; a strip inside it, such as a row of tabs, may be. */
export const findSidewaysScrolling = (page: Page): Promise<string[]> =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('html, main, dialog, :has(main), :has(h1)')]
      .filter(
        (box) =>
          box.scrollWidth > box.clientWidth + 1 &&
          (box === document.documentElement || /auto|scroll/.test(getComputedStyle(box).overflowX)),
      )
      .map((box) => {
        const widest = [...box.querySelectorAll('*')]
          .filter((inner) => inner.getBoundingClientRect().right > box.getBoundingClientRect().right + 1)
          .at(-1);
        const cause = widest?.outerHTML.replace(/\s+/g, ' ').slice(0, 160);
        return `scrolls sideways by ${box.scrollWidth - box.clientWidth} pixels: ${cause}`;
      }),
  );
