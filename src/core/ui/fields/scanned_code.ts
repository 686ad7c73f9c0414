/** What a key has typed, and which one it was. */
export interface KeyStroke {
  key: string;
  /** The place of the key on the keyboard, whatever is printed on it. */
  code: string;
  /** In milliseconds. */
  at: number;
}

const fewestKeys = 6;
/** Scanners type faster than any fingers, on average and between any two keys. */
const averagePause = 50;
export const longestPause = 150;

const onUsKeyboard = ({ code }: KeyStroke): string =>
  /^(?:Key|Digit)(.)$/.exec(code)?.[1] ?? (code === 'Minus' ? '-' : '');

/**
 * The code that a scanner has typed up to that moment; null when it was fingers. Most scanners press the keys of a US
 * keyboard, which give "&é" in place of "12" on a French computer.
 */
export function scannedCode(strokes: readonly KeyStroke[], until: number): string | null {
  const [first] = strokes;
  if (!first || strokes.length < fewestKeys) return null;
  if ((until - first.at) / strokes.length > averagePause) return null;
  const isMisread = strokes.some(({ key, code }) => code.startsWith('Digit') && !/\d/.test(key));
  return strokes.map((stroke) => (isMisread ? onUsKeyboard(stroke) : stroke.key)).join('');
}
