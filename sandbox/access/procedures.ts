import type { AccountProcedures } from '../../contract/access/identity';
import { endSessions } from '../engine/auth/sessions';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { mustBeFreeNumber } from './phone_numbers';

const acceptedDocuments = ['NATIONAL_ID_CARD', 'VOTER_CARD', 'PASSPORT', 'OTHER_OFFICIAL_DOCUMENT'];
const codeMinutes = 10;

export const accountProcedures: Implementation<AccountProcedures> = {
  register_session(params, caller, tables, world) {
    const { sessions, devices, profiles } = tables;
    const session = sessions.get(caller.sessionId);
    if (!session) throw new Refusal('AUTH_REQUIRED');
    const { userId } = session;
    const known =
      devices.get(session.deviceId) ??
      devices.find((device) => device.userId === userId && device.identifier === params.p_device_identifier);
    // These two answer even an ended session: the application must be able to say why it is signed out.
    if (known?.revokedAt) return { status: 'DEVICE_REVOKED' };
    if (profiles.get(userId)?.status !== 'ACTIVE') return { status: 'ACCOUNT_NOT_ACTIVE' };
    caller.mustBeSignedIn();

    const holders = sessions.where(
      (other) => other.userId === userId && other.id !== session.id && other.holdsAccount,
    );
    const elsewhere = holders.find((other) => other.deviceId !== known?.id);
    if (elsewhere && !params.p_confirm_replace) {
      const { platform, model } = devices.mustGet(elsewhere.deviceId ?? '');
      const existing = { platform, model, last_activity: elsewhere.lastActivityAt };
      return { status: 'CONFIRMATION_REQUIRED', existing };
    }

    const now = world.clock.now();
    const details = {
      platform: params.p_platform,
      model: params.p_model,
      osVersion: params.p_os_version,
      appVersion: params.p_app_version,
      lastSeenAt: now,
    };
    const device = known
      ? devices.update(known.id, details)
      : devices.insert({ userId, identifier: params.p_device_identifier, revokedAt: null, ...details });
    endSessions(world, (other) => holders.some(({ id }) => id === other.id));
    sessions.update(session.id, { deviceId: device.id, holdsAccount: true, lastActivityAt: now });
    return { status: 'ACTIVE', session_id: session.id, replaced_auth_session_id: holders[0]?.id ?? null };
  },

  /** Frees the account for another device. The login itself ends with the sign-out that follows. */
  logout_session(_params, caller, tables) {
    caller.mustBeSignedIn();
    if (caller.sessionId) tables.sessions.update(caller.sessionId, { holdsAccount: false });
    return null;
  },

  /** Answers an ended session too, so that the device learns that it has been replaced. */
  current_user_id: (_params, caller) => caller.userId,

  touch_session(_params, caller, tables, { clock }) {
    caller.mustBeSignedIn();
    const session = tables.sessions.get(caller.sessionId);
    if (session) tables.sessions.update(session.id, { lastActivityAt: clock.now() });
    if (session?.deviceId) tables.devices.update(session.deviceId, { lastSeenAt: clock.now() });
    return null;
  },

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
    if (!acceptedDocuments.includes(p_type)) throw new Refusal('DOCUMENT_TYPE_NOT_ACCEPTED');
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
    // A further document doesn't take away what the first one has proved.
    if (tables.profiles.get(userId)?.identityStatus !== 'VERIFIED') {
      tables.profiles.update(userId, { identityStatus: 'SUBMITTED' });
    }
    return null;
  },
};
