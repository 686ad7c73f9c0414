import { randomInt } from 'node:crypto';

/** Without letters and figures that look alike, because somebody may have to type it. */
const characters = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ';

/** A code that a patient shows, such as that of her prescription. */
export const drawPaperCode = (): string =>
  Array.from({ length: 4 }, () =>
    Array.from({ length: 4 }, () => characters[randomInt(characters.length)]).join(''),
  ).join('-');

/** Whoever types a code leaves out its hyphens, and doesn't care for capitals. */
export const plainCode = (text: string): string => text.toUpperCase().replace(/[^A-Z0-9]/g, '');
