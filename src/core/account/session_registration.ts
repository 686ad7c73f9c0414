import { fieldsOf, jsonMapOrEmpty } from '../backend/json_map';

/** What the backend answers when this device asks for the account. */
export type SessionRegistration =
  | { kind: 'SessionActive' }
  | SessionConflict
  | { kind: 'SessionDeviceRevoked' }
  | { kind: 'SessionAccountNotActive' };

/** Another device holds the account. */
export interface SessionConflict {
  kind: 'SessionConflict';
  platform: string | null;
  model: string | null;
}

export function parseSessionRegistration(answer: unknown): SessionRegistration {
  const map = jsonMapOrEmpty(answer);
  switch (map.status) {
    case 'ACTIVE':
      fieldsOf<{ session_id: string }>(map).requiredText('session_id');
      return { kind: 'SessionActive' };
    case 'CONFIRMATION_REQUIRED': {
      const existing = fieldsOf<SessionConflict>(jsonMapOrEmpty(map.existing));
      return { kind: 'SessionConflict', platform: existing.text('platform'), model: existing.text('model') };
    }
    case 'DEVICE_REVOKED':
      return { kind: 'SessionDeviceRevoked' };
    case 'ACCOUNT_NOT_ACTIVE':
      return { kind: 'SessionAccountNotActive' };
    default:
      throw new TypeError(`Statut de session inconnu : ${map.status ?? null}`);
  }
}

/** The device as the conflict page names it inside brackets of its own: "SM-A057F (android)". */
export function describeDevice(conflict: SessionConflict | null): string {
  const { model, platform } = conflict ?? {};
  if (model && platform) return `${model} (${platform})`;
  return model || platform || '—';
}
