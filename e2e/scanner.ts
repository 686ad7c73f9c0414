import type { Page } from '@playwright/test';

/** Between two keys, in seconds. */
const pause = 0.008;

const placeOf = (character: string): string =>
  /\d/.test(character) ? `Digit${character}` : character === '-' ? 'Minus' : `Key${character.toUpperCase()}`;

/**
 * A scanner at its own pace, however busy this machine is: it types a code wherever the focus is, and most end with
 * the Enter key. What a key gives on the computer that it is plugged into can differ from the code, and a computer that
 * `stalls` hears of the second half of the keys late.
 */
export async function scanWithScanner(
  page: Page,
  code: string,
  { typed = code, ends = true, stalls = false } = {},
): Promise<void> {
  const keyboard = await page.context().newCDPSession(page);
  let timestamp = Date.now() / 1000;
  const press = async (key: string, place: string, text: string) => {
    timestamp += pause;
    await keyboard.send('Input.dispatchKeyEvent', { type: 'keyDown', key, code: place, text, timestamp });
    await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', key, code: place, timestamp });
  };
  for (const [index, character] of [...code].entries()) {
    const given = typed[index] ?? '';
    if (stalls && index === Math.floor(code.length / 2)) await page.waitForTimeout(400);
    await press(given, placeOf(character), given);
  }
  if (ends) await press('Enter', 'Enter', '\r');
  await keyboard.detach();
}
