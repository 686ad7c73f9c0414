import type { Wording } from '../../core/text/wording';

const frequencyWording = (timesPerDay: number | string, doseTimes: string): readonly [string, string] => [
  `${timesPerDay} fois par jour (${doseTimes})`,
  `${timesPerDay} times a day (${doseTimes})`,
];

/** How often a medicine is taken and when, and what else is to be heeded. */
export function writeFrequency(
  timesPerDay: number,
  doseTimes: readonly string[],
  instructions: string,
): Wording {
  const [french, english] = frequencyWording(timesPerDay, doseTimes.join(', '));
  const rest = instructions && `, ${instructions}`;
  return [french + rest, english + rest];
}

const standard = /^(\d) (?:fois par jour|times a day) \(([\d:, ]+)\)(.*)$/s;

/** The same in the reader's language, whichever the doctor's was; what she has put in words of her own stays so. */
export function frequencyIn(written: string): Wording {
  const found = standard.exec(written);
  if (!found) return written;
  const [, timesPerDay = '', doseTimes = '', rest = ''] = found;
  const [french, english] = frequencyWording(timesPerDay, doseTimes);
  return [french + rest, english.replace(/^1 times/, 'once') + rest];
}

/** "08:00" and "20:00"; none where the doctor's words name no hours. */
export const doseTimesIn = (written: string): string[] => standard.exec(written)?.[2]?.split(', ') ?? [];

/** Said wherever hours are chosen: of two doses at one hour she would be reminded once, and miss the other. */
export const sameTime: Wording = [
  'Une autre prise est déjà prévue à cette heure.',
  'Another dose is planned at this time already.',
];
