import type { PrivacyDecisionRow } from '../../contract/privacy';
import type { Caller } from '../engine/caller';
import type { World } from '../engine/world';

/** These stand in the log of looks too. */
const sharedActions = [
  'ITEM_SHARED',
  'ITEM_SHARE_REVOKED',
  'TRANSCRIPTION_CONSENT_GIVEN',
  'TRANSCRIPTION_CONSENT_REFUSED',
];

/** What was decided about a record, the newest first. A consent that has run out ended by itself, on its day. */
export function privacyHistory(
  { tables, clock }: World,
  caller: Caller,
  patientId: string,
): PrivacyDecisionRow[] {
  const now = clock.now();
  const expired = tables.consents
    .where((consent) => consent.patientId === patientId && consent.revokedAt === null)
    .flatMap(({ expiresAt }) =>
      expiresAt && expiresAt <= now ? { action: 'PRIVACY_CONSENT_EXPIRED', userId: null, at: expiresAt } : [],
    );
  const decided = tables.recordAccesses.where(
    (line) =>
      line.patientId === patientId &&
      !line.refused &&
      (line.action.startsWith('PRIVACY_') || sharedActions.includes(line.action)),
  );
  return [...decided, ...expired]
    .reverse()
    .sort((one, other) => other.at.localeCompare(one.at))
    .map(({ action, userId, at }) => ({
      action,
      is_me: userId === caller.userId,
      who: tables.profiles.get(userId)?.fullName ?? 'Tuvela',
      at,
    }));
}
