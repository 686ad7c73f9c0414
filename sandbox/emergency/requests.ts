import {
  beingHelped,
  cancellable,
  type EmergencyProcedures,
  type EmergencyStatus,
  type EmergencyTables,
} from '../../contract/emergency';
import type { Implementation, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { askToTakeIn } from './hand_over';
import type { Emergency } from './tables';
import { widenSearches } from './waves';

/** They reach nobody: whoever tries the application taps them too. */
const publicNumbers = ['+243 600 000 112', '+243 600 000 118'];

/** From which states an emergency comes into another one. */
const ways: Record<EmergencyStatus, readonly EmergencyStatus[]> = {
  OPEN: [],
  ACCEPTED: ['OPEN'],
  EN_ROUTE: ['ACCEPTED'],
  ON_SITE: ['ACCEPTED', 'EN_ROUTE'],
  HANDED_OVER: ['ON_SITE'],
  CLOSED: [...cancellable, 'ON_SITE'],
  CANCELLED: cancellable,
};

const updateNews = { category: 'EMERGENCY_STATUS', titleKey: 'notifEmergencyStatus' } as const;

/** Her list tells which emergency it is. */
function tellResponder(world: World, { responderUserId }: Emergency): void {
  if (responderUserId)
    world.notify(responderUserId, { ...updateNews, category: 'EMERGENCY_ALERT', priority: 'urgent' });
}

const alertsOf = ({ emergencyAlerts }: Tables, emergencyId: string) =>
  emergencyAlerts.where((alert) => alert.emergencyId === emergencyId);

/** How many the first wave has reached. */
const answerTrigger = (tables: Tables, { id }: Emergency) => ({
  event_id: id,
  responders_notified: alertsOf(tables, id).filter(({ wave }) => wave === 1).length,
  public_numbers: publicNumbers,
});

export const requestProcedures: Implementation<
  Pick<EmergencyProcedures, 'trigger_emergency' | 'update_emergency_status'>
> = {
  trigger_emergency(asked, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const { p_client_event_id: clientEventId, p_category: category, p_lat, p_lon } = asked;
    const known = tables.emergencies.find(
      (each) => each.requesterUserId === userId && each.clientEventId === clientEventId,
    );
    const own = tables.patients.find((patient) => patient.userId === userId);
    const patientId = asked.p_for_self ? (own?.id ?? null) : null;
    if (known) {
      // The first answer was lost, and she has corrected what has happened, or to whom.
      const isOpen = known.status === 'OPEN';
      // Whoever comes already reads nobody's record that she hasn't been shown.
      const corrected = { category, patientId: isOpen ? patientId : known.patientId && patientId };
      const isSame = category === known.category && corrected.patientId === known.patientId;
      if (!isSame && (isOpen || beingHelped.includes(known.status))) {
        tables.emergencies.update(known.id, corrected);
        tellResponder(world, known);
      }
      return answerTrigger(tables, known);
    }
    const hasPosition = asked.p_share_location && p_lat !== null && p_lon !== null;
    const now = world.clock.now();
    const emergency = tables.emergencies.insert({
      requesterUserId: userId,
      clientEventId,
      patientId,
      category,
      status: 'OPEN',
      position: hasPosition ? { latitude: p_lat, longitude: p_lon } : null,
      zoneCode: own?.zoneCode ?? null,
      wave: 1,
      waveStartedAt: now,
      zonesExhausted: false,
      responderUserId: null,
      organisationId: null,
      createdAt: now,
    });
    widenSearches(world);
    return answerTrigger(tables, emergency);
  },

  update_emergency_status({ p_event, p_status, p_note, p_org = null }, caller, tables, world) {
    const isCancelled = p_status === 'CANCELLED';
    // Whose approval has ended on the way goes there no longer.
    if (!isCancelled) widenSearches(world);
    const emergency = tables.emergencies.mustGet(p_event);
    const { status, requesterUserId, responderUserId } = emergency;
    caller.must(caller.userId === (isCancelled ? requesterUserId : responderUserId));
    if (status === p_status) {
      // The first answer was lost on its way; since then the responder may have chosen another hospital.
      if (status !== 'HANDED_OVER' || !p_org || p_org === emergency.organisationId) return null;
    } else if (!ways[p_status].includes(status) || p_status === 'ACCEPTED') {
      throw new Refusal('NOT_ALLOWED', 409);
    }
    if (p_status === 'HANDED_OVER') {
      if (!p_org) throw new Refusal('FIELDS_MISSING');
      askToTakeIn(world, emergency, p_org);
    }
    tables.emergencies.update(p_event, { status: p_status, organisationId: p_org });
    if (p_note) writeNote(world, p_event, caller.mustBeSignedIn(), 'STATUS', p_note);
    if (isCancelled) tellResponder(world, emergency);
    else world.notify(requesterUserId, updateNews);
    return null;
  },
};

export function writeNote(
  { tables, clock }: World,
  emergencyId: string,
  userId: string,
  kind: 'REGULATION' | 'STATUS',
  text: string,
): void {
  tables.emergencyNotes.insert({ emergencyId, userId, kind, text, createdAt: clock.now() });
}

export const emergencyViews: Views<EmergencyTables> = {
  emergency_events(caller, tables, world) {
    widenSearches(world);
    return tables.emergencies
      .where(
        ({ requesterUserId, responderUserId }) =>
          caller.userId !== null && [requesterUserId, responderUserId].includes(caller.userId),
      )
      .map(({ id, status, wave, zonesExhausted }) => ({ id, status, wave, zones_exhausted: zonesExhausted }));
  },
};
