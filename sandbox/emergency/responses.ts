import { beingHelped, type EmergencyProcedures } from '../../contract/emergency';
import type { WorklistRow } from '../../contract/workspace/worklist';
import { isResponder } from '../account/professions';
import { addConversation, addMessage } from '../connect/conversations';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import type { Tables } from '../tables';
import type { EmergencyAlert } from './tables';
import { widenSearches } from './waves';

const longestTrusted = { hours: -24 };

/** The alert by which the caller was asked to help; nobody else may answer. */
function mustBeAsked(tables: Tables, caller: Caller, emergencyId: string): Readonly<EmergencyAlert> {
  const alert = tables.emergencyAlerts.find(
    (each) => each.emergencyId === emergencyId && each.userId === caller.userId,
  );
  caller.must(alert !== undefined);
  return alert as EmergencyAlert;
}

const takenBy = ({ emergencies }: Tables, userId: string) =>
  emergencies.where(
    ({ responderUserId, status }) => responderUserId === userId && beingHelped.includes(status),
  );

export const responseProcedures: Implementation<
  Pick<
    EmergencyProcedures,
    'set_responder_availability' | 'accept_emergency' | 'decline_emergency' | 'facility_capacity'
  >
> = {
  set_responder_availability({ p_available, p_lat, p_lon, p_share_location }, caller, tables, world) {
    caller.must(isResponder(tables, caller.userId));
    const id = caller.mustBeSignedIn();
    tables.professionals.update(id, { availableForEmergencies: p_available });
    if (tables.responderPositions.get(id)) tables.responderPositions.remove(id);
    if (p_share_location && p_lat !== null && p_lon !== null) {
      tables.responderPositions.insert({ id, latitude: p_lat, longitude: p_lon });
    }
    widenSearches(world);
    return null;
  },

  accept_emergency({ p_event }, caller, tables, world) {
    mustBeAsked(tables, caller, p_event);
    // Her approval may have ended since she was asked: nobody would come.
    caller.must(isResponder(tables, caller.userId));
    const responderUserId = caller.mustBeSignedIn();
    const { status, requesterUserId, patientId, position, clientEventId, ...emergency } =
      tables.emergencies.mustGet(p_event);
    // Whoever asks again because the answer was lost is still the first one.
    if (status !== 'OPEN') return { accepted: emergency.responderUserId === responderUserId };
    tables.emergencies.update(p_event, { status: 'ACCEPTED', responderUserId });
    // From now on she sees what help has to know of the patient, who reads that in her log.
    if (patientId) logAccess(world, caller, { patientId, action: 'CARD_READ', purpose: 'Urgence' });
    // Each has one of its own, or what is written about this one would stand below an older one.
    const conversationId = addConversation(world, { context: 'EMERGENCY', subject: 'Urgence' }, [
      requesterUserId,
      responderUserId,
    ]);
    // Her phone writes the same message, unless it has died meanwhile: by the alert's identifier it is the same one.
    if (position) {
      addMessage(world, {
        conversationId,
        senderUserId: requesterUserId,
        body: `Je suis ici : ${position.latitude.toFixed(4)}, ${position.longitude.toFixed(4)}`,
        clientMessageId: clientEventId,
      });
    }
    world.notify(requesterUserId, {
      category: 'EMERGENCY_ACCEPTED',
      titleKey: 'notifEmergencyAccepted',
      priority: 'urgent',
    });
    const others = tables.emergencyAlerts.where(
      (alert) => alert.emergencyId === p_event && alert.userId !== responderUserId && !alert.hasDeclined,
    );
    for (const { userId } of others) {
      // Whoever is on her way to somebody else would take it for that emergency, and turn back.
      if (takenBy(tables, userId).length > 0) continue;
      world.notify(userId, { category: 'EMERGENCY_TAKEN', titleKey: 'notifEmergencyTaken' });
    }
    return { accepted: true };
  },

  decline_emergency({ p_event }, caller, tables, world) {
    tables.emergencyAlerts.update(mustBeAsked(tables, caller, p_event).id, { hasDeclined: true });
    widenSearches(world);
    return null;
  },

  facility_capacity(_params, caller, tables, { clock }) {
    caller.must(caller.isVerifiedProfessional());
    return tables.bedDeclarations.all().flatMap(({ id, freeBeds, declaredAt }) => {
      const department = tables.departments.get(id);
      const organisation = tables.organisations.get(department?.organisationId);
      if (department?.status !== 'ACTIVE' || organisation?.status !== 'VERIFIED') return [];
      return {
        org_id: organisation.id,
        org_name: organisation.legalName,
        department: department.name,
        beds_available: freeBeds,
        is_stale: declaredAt < clock.now(longestTrusted),
      };
    });
  },
};

/** What a responder was asked to take, without the person's name, and what she has taken. */
export function emergencyItems(caller: Caller, tables: Tables, world: World): WorklistRow[] {
  widenSearches(world);
  const offered = tables.emergencyAlerts
    .where((alert) => alert.userId === caller.userId && !alert.hasDeclined)
    .flatMap(({ emergencyId, distanceKm }) => {
      const { id, status, category, createdAt } = tables.emergencies.mustGet(emergencyId);
      if (status !== 'OPEN') return [];
      return {
        kind: 'EMERGENCY' as const,
        item_id: id,
        patient_id: null,
        patient_label: null,
        severity: 'CRITICAL',
        created_at: createdAt,
        detail: { category, distance_km: distanceKm, status },
      };
    });
  const taken = (caller.userId === null ? [] : takenBy(tables, caller.userId)).map(
    ({ id, patientId, category, status, createdAt }) => ({
      kind: 'EMERGENCY_IN_PROGRESS' as const,
      item_id: id,
      patient_id: patientId,
      patient_label: tables.patients.get(patientId)?.fullName ?? null,
      severity: 'CRITICAL',
      created_at: createdAt,
      detail: { category, distance_km: null, status },
    }),
  );
  return [...taken, ...offered];
}
