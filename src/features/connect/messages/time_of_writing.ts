import { isTimeLost, momentOf, type WrittenMoment } from '../../../core/offline/written_moment';
import { localTime, serverNow } from '../../../core/state/server_clock';
import { formatFullMoment } from '../../../core/text/dates';
import { currentLanguage, pickIn } from '../../../core/text/language';
import { longestMessage } from './outbox_entry';

const longestUnsaid = 60 * 60_000;

/** Something that was made on this phone and has waited there since. */
interface Made {
  createdAt: string;
  written?: WrittenMoment;
}

/**
 * The backend dates what it gets by the arrival, which may be days later; so what has waited for long says itself when it
 * was made: "(Écrit mardi 29 décembre à 07:10)". Null where that needn't be said, or nobody can know it.
 */
export function timeOfMaking(
  [french, english]: readonly [french: string, english: string],
  { createdAt, written = {} }: Made,
  now = serverNow().getTime(),
  language = currentLanguage(),
): string | null {
  const madeAt = momentOf(createdAt, written).getTime();
  if (now - madeAt <= longestUnsaid || isTimeLost(createdAt, written)) return null;
  const moment = formatFullMoment(language, localTime(madeAt));
  return pickIn(language)(`(${french} ${moment})`, `(${english} on ${moment})`);
}

/** A message as it is sent, with the time of its writing where there is need and room for it. */
export function withTimeOfWriting(
  { body, ...made }: Made & { body: string },
  now?: number,
  language?: 'fr' | 'en',
): string {
  const time = timeOfMaking(['Écrit', 'Written'], made, now, language);
  const dated = `${body}\n${time}`;
  return time && dated.length <= longestMessage ? dated : body;
}

/** Whether that has become of what somebody has written. */
export const isSentFrom = (written: string, sent: string): boolean =>
  sent.startsWith(written) && /^(\n\((Écrit|Written on) .+\))?$/.test(sent.slice(written.length));
