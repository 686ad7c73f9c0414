import {
  cancellable,
  type EmergencyProcedures,
  type EmergencyStatus,
  longestNote,
  shortestReason,
} from '../../contract/emergency';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { writeNote } from './requests';
import { waveRadii } from './responders';
import { widenSearches } from './waves';

const isOngoing = (status: EmergencyStatus) => [...cancellable, 'ON_SITE'].includes(status);

const mustRegulate = (caller: Caller) => caller.must(caller.hasRole('MEDICAL_ADMIN'));

export const regulationProcedures: Implementation<
  Pick<EmergencyProcedures, 'emergency_regulation_board' | 'regulator_note' | 'regulator_close'>
> = {
  emergency_regulation_board(_params, caller, tables, world) {
    mustRegulate(caller);
    widenSearches(world);
    const now = Date.parse(world.clock.now());
    const urgency = ({ status, zonesExhausted }: { status: string; zonesExhausted: boolean }) =>
      status !== 'OPEN' ? 0 : zonesExhausted ? 2 : 1;
    return tables.emergencies
      .where(({ status }) => isOngoing(status))
      .sort((one, other) => urgency(other) - urgency(one) || one.createdAt.localeCompare(other.createdAt))
      .map((emergency) => {
        const { id, status, category, zoneCode, position, wave, zonesExhausted, createdAt } = emergency;
        const alerts = tables.emergencyAlerts.where(({ emergencyId }) => emergencyId === id);
        return {
          event_id: id,
          status,
          category,
          zone_code: zoneCode,
          location_shared: position !== null,
          wave,
          radius_km: position && (waveRadii[wave - 1] ?? null),
          zones_exhausted: zonesExhausted,
          waiting_minutes: Math.floor((now - Date.parse(createdAt)) / 60_000),
          alerted: alerts.length,
          declined: alerts.filter(({ hasDeclined }) => hasDeclined).length,
          notes: tables.emergencyNotes.where(
            ({ emergencyId, kind }) => emergencyId === id && kind === 'REGULATION',
          ).length,
        };
      });
  },

  regulator_note({ p_event, p_note }, caller, tables, world) {
    mustRegulate(caller);
    const { id } = tables.emergencies.mustGet(p_event);
    if (p_note.trim() === '') throw new Refusal('REASON_REQUIRED');
    if (p_note.length > longestNote) throw new Refusal('MESSAGE_TOO_LONG');
    writeNote(world, id, caller.mustBeSignedIn(), 'REGULATION', p_note);
    return null;
  },

  regulator_close({ p_event, p_note }, caller, tables, world) {
    mustRegulate(caller);
    const { id, status, requesterUserId } = tables.emergencies.mustGet(p_event);
    if (p_note.trim().length < shortestReason) throw new Refusal('REASON_REQUIRED');
    if (status === 'CLOSED') return null;
    if (status !== 'OPEN') throw new Refusal('NOT_ALLOWED', 409);
    tables.emergencies.update(id, { status: 'CLOSED' });
    writeNote(world, id, caller.mustBeSignedIn(), 'REGULATION', p_note);
    world.notify(requesterUserId, { category: 'EMERGENCY_STATUS', titleKey: 'notifEmergencyRegulated' });
    return null;
  },
};
