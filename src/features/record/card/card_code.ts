import { queryOptions } from '@tanstack/react-query';
import { cardCodeValidFor, cardPrefix } from '../../../../contract/record/record';
import { callAppRpc } from '../../../core/backend/backend';
import { signedInUserId, userIdOrNull } from '../../../core/backend/stored_session';
import { readCachedSnapshot, writeCachedSnapshot } from '../../../core/offline/kept_copy';

const longest = 512;

/** A code as it was scanned or typed; null when it can't be one. */
export function normaliseCardCode(text: string): string | null {
  const code = text.trim();
  return code !== '' && code.length <= longest && !/[\r\n]/.test(code) ? code : null;
}

/** The whole of what the card's code holds, also when only its last part was typed. */
export const cardPayload = (code: string): string => (code.startsWith(cardPrefix) ? code : cardPrefix + code);

const keptAs = 'card_code';

interface CardCode {
  qr: string;
  endsAt: number;
}

/** The phone's clock may be hours off, so that the minutes count from the moment in which the code was asked for. */
export async function createCardCode(): Promise<CardCode> {
  const endsAt = Date.now() + cardCodeValidFor * 60_000;
  const owner = signedInUserId();
  const { qr } = await callAppRpc('create_record_share', { p_minutes: cardCodeValidFor });
  const code = { qr, endsAt };
  if (owner === userIdOrNull()) await writeCachedSnapshot(keptAs, owner, code).catch(() => {});
  return code;
}

/** The code that was made last, as long as it is valid: where it is shown there may be no network for another one. */
export const cardCodeProvider = queryOptions({
  queryKey: [keptAs],
  async queryFn() {
    const kept = await readCachedSnapshot(keptAs, signedInUserId()).catch(() => null);
    const code = kept?.data as CardCode | undefined;
    return code && code.endsAt > Date.now() ? code : null;
  },
  staleTime: Number.POSITIVE_INFINITY,
});
