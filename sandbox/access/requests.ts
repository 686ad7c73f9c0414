import { randomInt } from 'node:crypto';
import type { IdentityRequests } from '../../contract/access/identity';
import { isCongolesePhone } from '../../contract/phone';
import type { Requests } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { mustBeFreeNumber } from './phone_numbers';

const codesAnHour = 5;
const attempts = 5;

export const identityRequests: Requests<IdentityRequests> = {
  'POST /identity/phone/otp'({ body }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const { clock } = world;
    const { phone, locale } = body;
    if (!isCongolesePhone(phone)) throw new Refusal('PHONE_INVALID');
    mustBeFreeNumber(tables, userId, phone);
    const recent = tables.phoneChallenges.where(
      (challenge) => challenge.userId === userId && challenge.sentAt > clock.now({ hours: -1 }),
    );
    if (recent.some(({ sentAt }) => sentAt > clock.now({ minutes: -1 })))
      throw new Refusal('RETRY_LATER', 429);
    if (recent.length >= codesAnHour) throw new Refusal('TOO_MANY_REQUESTS', 429);

    const code = String(randomInt(1_000_000)).padStart(6, '0');
    const sentAt = clock.now();
    const { id } = tables.phoneChallenges.insert({
      userId,
      phone,
      code,
      attemptsLeft: attempts,
      sentAt,
      usedAt: null,
    });
    const text = locale === 'en' ? `Your Tuvela code: ${code}` : `Votre code Tuvela : ${code}`;
    world.sendSms(phone, text, code);
    return { challenge_id: id, phone_suffix: phone.slice(-3) };
  },
};
