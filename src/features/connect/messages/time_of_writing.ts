import { localTime, serverNow } from '../../../core/state/server_clock';
import { formatFullMoment } from '../../../core/text/dates';
import { currentLanguage, pickIn } from '../../../core/text/language';
import { type ConnectOutboxEntry, longestMessage } from './outbox_entry';

const longestUnsaid = 60 * 60_000;

/**
 * A message as it is sent. The backend dates it by its arrival, which may be days after it was written; so one that has
 * waited for long says itself when that was, where there is room for it.
 */
export function withTimeOfWriting(
  { body, createdAt }: Pick<ConnectOutboxEntry, 'body' | 'createdAt'>,
  now = serverNow().getTime(),
  language = currentLanguage(),
): string {
  const writtenAt = Date.parse(createdAt);
  if (now - writtenAt <= longestUnsaid) return body;
  const moment = formatFullMoment(language, localTime(writtenAt));
  const dated = `${body}\n${pickIn(language)(`(Écrit ${moment})`, `(Written on ${moment})`)}`;
  return dated.length <= longestMessage ? dated : body;
}

/** Whether that has become of what somebody has written. */
export const isSentFrom = (written: string, sent: string): boolean =>
  sent.startsWith(written) && /^(\n\((Écrit|Written on) .+\))?$/.test(sent.slice(written.length));
