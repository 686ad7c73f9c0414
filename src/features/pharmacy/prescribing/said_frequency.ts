import { foldForSearch } from '../../../core/text/fold_for_search';
import type { Wording } from '../../../core/text/wording';
import type { PrescriptionLineDraft } from './prescription_line';

const words: Record<string, number> = {
  une: 1,
  once: 1,
  deux: 2,
  twice: 2,
  trois: 3,
  three: 3,
  quatre: 4,
  four: 4,
};
const number = `\\d+|${Object.keys(words).join('|')}`;
const day = '(?:/|par |a |per )\\s*(?:j|24|day)';

/** "3 fois par jour", "3x/j", "twice a day"; "x 3/j"; "toutes les 8 heures", "/ 8 h". */
const counted = new RegExp(`(?<![\\d,.])(${number})\\s*(?:x|×|fois|times)?\\s*${day}`);
const afterTimes = new RegExp(`[x×]\\s*(\\d+)\\s*${day}`);
const hourly = /(?:toutes les|every|(?<!h\s*)\/)\s*(2|3|4|6|8|12)\s*h/;
const moments = [/matin|morning/, /midi|noon/, /soir|evening/];

/** How often a day a medicine is taken by the words of its dose; null where they don't say it, or not clearly. */
function timesSaidIn(doseText: string): number | null {
  const said = foldForSearch(doseText);
  const [, count = ''] = afterTimes.exec(said) ?? counted.exec(said) ?? [];
  if (count) return words[count] ?? Number(count);
  const [, hours] = hourly.exec(said) ?? [];
  if (hours) return 24 / Number(hours);
  if (/coucher|nuit|bed|night/.test(said)) return null;
  return moments.filter((moment) => moment.test(said)).length || null;
}

/** The patient is reminded by the planned hours: "3 fois par jour" beside a single one would be a third of the dose. */
export function doubtAboutFrequency({
  doseText,
  timesPerDay,
  doseTimes,
}: PrescriptionLineDraft): Wording | null {
  const said = timesSaidIn(doseText);
  if (said == null || said === timesPerDay) return null;
  const times = doseTimes.join(', ');
  return [
    `La posologie «\u00a0${doseText.trim()}\u00a0» ne correspond pas aux prises par jour\u00a0: ${timesPerDay} (${times}).`,
    `The dosage “${doseText.trim()}” doesn't match the doses per day: ${timesPerDay} (${times}).`,
  ];
}
