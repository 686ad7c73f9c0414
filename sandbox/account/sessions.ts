import type { AccountProcedures } from '../../contract/account';
import { endSessions } from '../engine/auth/sessions';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';

type SessionProcedures = Pick<
  AccountProcedures,
  'register_session' | 'logout_session' | 'current_user_id' | 'touch_session'
>;

export const sessionProcedures: Implementation<SessionProcedures> = {
  register_session(params, caller, tables, world) {
    const { sessions, devices, profiles } = tables;
    const session = sessions.get(caller.sessionId);
    if (!session) throw new Refusal('AUTH_REQUIRED');
    const { userId } = session;
    const known =
      devices.get(session.deviceId) ??
      devices.find((device) => device.userId === userId && device.identifier === params.p_device_identifier);
    // These two answer even an ended session: the application must be able to say why it is signed out.
    const hasReturned = known?.mayReturn && session.endedAt === null;
    if (known?.revokedAt && !hasReturned) return { status: 'DEVICE_REVOKED' };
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
      revokedAt: null,
      mayReturn: false,
    };
    const device = known
      ? devices.update(known.id, details)
      : devices.insert({ userId, identifier: params.p_device_identifier, ...details });
    endSessions(world, (other) => holders.some(({ id }) => id === other.id));
    for (const { id } of holders) sessions.update(id, { holdsAccount: false });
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
};
