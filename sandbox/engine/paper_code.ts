import { randomInt } from 'node:crypto';

/** Without letters and figures that look alike, because somebody may have to type it. */
const characters = '23456789ABCDEFGHJKLMNPQRSTUVWXYZ';

/** A code that somebody shows or hands on, such as that of a prescription. */
export const drawPaperCode = (groups = 4): string =>
  Array.from({ length: groups }, () =>
    Array.from({ length: 4 }, () => characters[randomInt(characters.length)]).join(''),
  ).join('-');

/** Whoever types a code leaves out its hyphens, and doesn't care for capitals. */
export const plainCode = (text: string): string => text.toUpperCase().replace(/[^A-Z0-9]/g, '');
