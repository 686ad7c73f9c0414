import { type IdentityProcedures, identityDocumentTypes } from '../../contract/access/identity';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { mustBeFreeNumber } from './phone_numbers';

const codeMinutes = 10;

export const identityProcedures: Implementation<IdentityProcedures> = {
  verify_phone_otp({ p_challenge, p_code }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const { clock } = world;
    const challenge = tables.phoneChallenges.get(p_challenge);
    const isOpen = challenge?.usedAt === null && challenge.sentAt > clock.now({ minutes: -codeMinutes });
    if (challenge?.userId !== userId || !isOpen) throw new Refusal('CODE_INVALID_OR_EXPIRED');
    if (challenge.attemptsLeft === 0) throw new Refusal('TOO_MANY_ATTEMPTS');
    if (challenge.code !== p_code) {
      const attemptsLeft = challenge.attemptsLeft - 1;
      tables.phoneChallenges.update(challenge.id, { attemptsLeft });
      return { verified: false, attempts_left: attemptsLeft };
    }
    mustBeFreeNumber(tables, userId, challenge.phone);
    tables.phoneChallenges.update(challenge.id, { usedAt: clock.now() });
    tables.profiles.update(userId, { phone: challenge.phone, phoneVerifiedAt: clock.now() });
    world.notify(userId, { category: 'ACCOUNT', titleKey: 'notifPhoneVerified' });
    return { verified: true };
  },

  submit_identity_document(params, caller, tables, { clock, files }) {
    const userId = caller.mustBeSignedIn();
    const { p_type, p_number, p_front_path, p_back_path, p_expires_on, p_other_label } = params;
    if (!identityDocumentTypes.some((type) => type === p_type))
      throw new Refusal('DOCUMENT_TYPE_NOT_ACCEPTED');
    if (/rdc.?pass/i.test(p_other_label ?? '')) throw new Refusal('RDC_PASS_IS_NOT_A_NATIONAL_ID_CARD');
    if (p_expires_on && p_expires_on < clock.today()) throw new Refusal('DOCUMENT_EXPIRED');
    const isTheirs = (path: string) => files.find('identity-documents', path)?.ownerId === userId;
    if (!isTheirs(p_front_path) || (p_back_path && !isTheirs(p_back_path))) {
      throw new Refusal('DOCUMENT_FILE_NOT_FOUND');
    }
    // Asked again by somebody whom the first answer didn't reach.
    if (tables.identityDocuments.find(({ frontPath }) => frontPath === p_front_path)) return null;

    tables.identityDocuments.insert({
      userId,
      type: p_type,
      otherLabel: p_other_label,
      maskedNumber: `••••${p_number.slice(-2)}`,
      frontPath: p_front_path,
      backPath: p_back_path,
      expiresOn: p_expires_on,
      status: 'SUBMITTED',
      createdAt: clock.now(),
    });
    // A further document doesn't take away what the first one has proved, nor end a suspension.
    if (!['VERIFIED', 'SUSPENDED'].includes(tables.profiles.mustGet(userId).identityStatus)) {
      tables.profiles.update(userId, { identityStatus: 'SUBMITTED' });
    }
    return null;
  },
};
