import { readFileSync } from 'node:fs';
import { describe, expect, it } from 'vitest';

type Colours = Record<string, string>;
type Rgb = [red: number, green: number, blue: number];

const css = readFileSync(new URL('./theme.css', import.meta.url), 'utf8');
const coloursOf = (block: string | undefined): Colours =>
  Object.fromEntries(
    [...(block ?? '').matchAll(/--([\w-]+): ([^;]+);/g)].map(([, name = '', value = '']) => [name, value]),
  );
const [, lightBlock, darkBlock] = css.split(/:root.*\{/);
const light = coloursOf(lightBlock);
const themes: Record<string, Colours> = { light, dark: { ...light, ...coloursOf(darkBlock?.split('}')[0]) } };

function rgbOf(colours: Colours, name: string): Rgb {
  const value = colours[name] ?? '';
  const other = /^var\(--([\w-]+)\)$/.exec(value)?.[1];
  if (other) return rgbOf(colours, other);
  const parts = /^#(..)(..)(..)$/.exec(value);
  if (!parts) throw new Error(`${name} is no colour: ${value}`);
  return parts.slice(1).map((part) => Number.parseInt(part, 16)) as Rgb;
}

function luminance(colour: Rgb): number {
  const [red = 0, green = 0, blue = 0] = colour
    .map((part) => part / 255)
    .map((part) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(one: Rgb, other: Rgb): number {
  const [dark = 0, bright = 0] = [luminance(one), luminance(other)].sort((a, b) => a - b);
  return (bright + 0.05) / (dark + 0.05);
}

/** A tone lies thinly under texts of its own colour. */
const tint = (tone: Rgb, surface: Rgb): Rgb =>
  tone.map((part, index) => part * 0.12 + (surface[index] ?? 0) * 0.88) as Rgb;

const readable = 4.5;
const visible = 3;
const pairs: [names: string, surfaces: string, least: number][] = [
  ['text text-secondary brand-text brand-link error-text', 'background page surface tinted', readable],
  ['placeholder', 'surface', readable],
  ['field-border error', 'background page surface', visible],
  ['on-off', 'off', readable],
  ['on-brand', 'brand danger', readable],
  ['on-tinted', 'tinted tonal', readable],
  ['on-error-container', 'error-container', readable],
  ['on-snack snack-action', 'snack', readable],
];

describe.each(Object.entries(themes))('in the %s theme', (_, colours) => {
  it.each(pairs)('%s can be seen on %s', (names, surfaces, least) => {
    for (const name of names.split(' ')) {
      for (const surface of surfaces.split(' ')) {
        const measured = contrast(rgbOf(colours, name), rgbOf(colours, surface));
        expect(measured, `${name} on ${surface}`).toBeGreaterThanOrEqual(least);
      }
    }
  });

  it('tones can be read on their own tint, and white on their fills', () => {
    const surface = rgbOf(colours, 'surface');
    for (const name of Object.keys(colours).filter((key) => key.startsWith('tone-'))) {
      const tone = rgbOf(colours, name);
      expect(contrast(tone, tint(tone, surface)), name).toBeGreaterThanOrEqual(readable);
      const fill = name.replace('tone', 'fill');
      expect(
        contrast(rgbOf(colours, 'on-fill'), rgbOf(colours, fill)),
        `white on ${fill}`,
      ).toBeGreaterThanOrEqual(readable);
    }
  });
});
