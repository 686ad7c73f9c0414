import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Page } from '@playwright/test';
import type { AxeResults, RunOptions } from 'axe-core';
import { rootLocations, tabRoots } from '../../src/core/navigation/back';
import { pathOf } from '../../src/core/navigation/route';

const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** What axe-core finds on the page that is open, each with the element that it concerns. */
export async function findAxeFaults(page: Page, options: RunOptions = {}): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe);
  const { violations } = await page.evaluate(
    (asked) =>
      (window as unknown as { axe: { run(options: RunOptions): Promise<AxeResults> } }).axe.run(asked),
    options,
  );
  return violations.flatMap(({ id, help, nodes }) =>
    nodes.map(({ any, html }) => {
      const detail = id === 'color-contrast' ? ` (${any[0]?.data.contrastRatio})` : '';
      return `${id}: ${help}${detail}: ${html.replace(/\s+/g, ' ').slice(0, 160)}`;
    }),
  );
}

/**
 * What keeps a person from knowing where she is, from getting away again, and from reading without pushing the
 * page sideways. A strip inside the page, such as a row of tabs, may be pushed.
 */
export async function findLayoutFaults(page: Page): Promise<string[]> {
  const { location, leadsBack, hasBack, faults } = await page.evaluate(() => {
    const seen = (selector: string) =>
      [...document.querySelectorAll(selector)].filter((each) => each.checkVisibility());
    const faults: string[] = [];
    const [heading] = seen('h1');
    if (!heading?.textContent.trim()) faults.push('has no heading');
    for (const box of seen('html, main, dialog, :has(main), :has(h1)')) {
      const hidden = box.scrollWidth - box.clientWidth;
      const canScroll = box.localName === 'html' || /auto|scroll/.test(getComputedStyle(box).overflowX);
      if (hidden <= 1 || !canScroll) continue;
      const edge = box.getBoundingClientRect().right + 1;
      const widest = [...box.querySelectorAll('*')].findLast(
        (inner) => inner.getBoundingClientRect().right > edge,
      );
      faults.push(`scrolls sideways by ${hidden} pixels: ${widest?.outerHTML.slice(0, 160)}`);
    }
    for (const button of seen('main button, [data-bottom-bar] button, dialog button')) {
      const { left, right, top, bottom } = button.getBoundingClientRect();
      const isReached = (overflow: 'overflowX' | 'overflowY') => {
        for (let box = button.parentElement; box; box = box.parentElement)
          if (/auto|scroll/.test(getComputedStyle(box)[overflow])) return true;
        return false;
      };
      const isBeside = (left < -1 || right > innerWidth + 1) && !isReached('overflowX');
      const isBeyond = (top < -1 || bottom > innerHeight + 1) && !isReached('overflowY');
      if (isBeside || isBeyond) faults.push(`the button "${button.textContent.trim()}" leaves the screen`);
    }
    return {
      faults,
      location: window.location.hash.slice(1),
      leadsBack: history.state?.step > 0,
      hasBack: seen('button').some((each) =>
        /^(Retour|Back)$/.test(each.ariaLabel ?? each.textContent.trim()),
      ),
    };
  });
  const path = pathOf(location);
  const isRoot = rootLocations.has(path) || tabRoots.has(path);
  return leadsBack && !hasBack && !isRoot ? [...faults, 'has no way back'] : faults;
}

/** Words and days that are broken anywhere for want of room; where the page hyphenates, phones do it properly. */
export const findBrokenWords = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const broken: string[] = [];
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const range = document.createRange();
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      const around = text.parentElement;
      if (!around?.checkVisibility()) continue;
      const { hyphens, hyphenateLimitChars } = getComputedStyle(around);
      const shortest = hyphens === 'auto' ? Number.parseInt(hyphenateLimitChars, 10) || 0 : Infinity;
      // Codes and addresses may be broken anywhere.
      const whole = /(?<!\S*[\d@/]\S*)\p{L}{2,}(?!\S*[\d@/])|(?<!\S)\d{4}-\d\d-\d\d(?!\S)/gu;
      for (const { 0: word, index } of text.data.matchAll(whole)) {
        range.setStart(text, index);
        range.setEnd(text, index + word.length);
        const lines = new Set([...range.getClientRects()].map(({ top }) => Math.round(top)));
        const isDay = word.startsWith('2');
        if (lines.size > 1 && (isDay || word.length < shortest)) broken.push(`breaks the word "${word}"`);
      }
    }
    return broken;
  });

/** Buttons that say the same aloud, so that whoever listens can't tell which one belongs to what. */
export const findAlikeButtons = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const said = new Map<string, number>();
    for (const button of document.querySelectorAll('main button')) {
      if (!button.checkVisibility()) continue;
      const words = (button.ariaLabel ?? button.textContent).trim();
      said.set(words, (said.get(words) ?? 0) + 1);
    }
    return [...said]
      .filter(([, times]) => times > 1)
      .map(([words, times]) => `${times} buttons say "${words}"`);
  });
