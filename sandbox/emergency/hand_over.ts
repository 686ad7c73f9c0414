import type { EmergencyCategory } from '../../contract/emergency';
import { managersOf } from '../account/managers';
import { staffOf } from '../engine/at_work';
import type { World } from '../engine/world';
import type { Emergency } from './tables';

const categoryNames: Record<EmergencyCategory, string> = {
  BREATHING: 'respiration',
  MEDICAL: 'malaise ou maladie',
  TRAUMA: 'accident ou blessure',
  OBSTETRIC: 'grossesse ou accouchement',
  PEDIATRIC: 'enfant',
  OTHER: 'autre',
};

/** Where it is closed or nobody works there (any more), whoever takes her in has her in a department of her own. */
export const staffedDepartment = (world: World, departmentId: string | null): string | null =>
  world.tables.departments.get(departmentId)?.status === 'ACTIVE' && staffOf(world, departmentId).length > 0
    ? departmentId
    : null;

/** Who takes somebody in: those of the department, or of every one where none is named or nobody works in it. */
export function receptionOf(world: World, organisationId: string, departmentId: string | null): string[] {
  const named = staffedDepartment(world, departmentId);
  const departments = world.tables.departments.where(
    (each) => each.organisationId === organisationId && (named === null || each.id === named),
  );
  return [...new Set(departments.flatMap(({ id }) => staffOf(world, id)))];
}

/** What a facility says to whoever has asked it to take somebody in. */
export function answerTransfer(
  world: World,
  id: string,
  status: 'ACCEPTED' | 'REJECTED',
  note: string | null,
): void {
  const { transferRequests, emergencies, plannedAdmissions } = world.tables;
  const { requestedByUserId, toOrganisationId } = transferRequests.update(id, { status, note });
  // Whom it can't take is still with the responder, who looks for another one.
  if (status === 'REJECTED' && emergencies.get(id)) {
    emergencies.update(id, { status: 'ON_SITE', organisationId: null });
  }
  // Whoever plans stays reads among them who was taken in; whom nobody could take still stands at the reception.
  const isPlanned = plannedAdmissions.get(id) !== undefined && !emergencies.get(id);
  if (isPlanned && status === 'ACCEPTED') return;
  world.notify(requestedByUserId, {
    category: 'TRANSFER_DECIDED',
    titleKey: 'notifTransferDecided',
    ...(isPlanned && { payload: { org_id: toOrganisationId } }),
  });
}

/** Whoever was expected stands at the reception: those of the department take her in as anybody who is brought to them. */
export function announceArrival(world: World, plannedId: string, requestedByUserId: string): void {
  const { tables, clock } = world;
  const { departmentId } = tables.plannedAdmissions.mustGet(plannedId);
  const { organisationId } = tables.departments.mustGet(departmentId);
  const toDepartmentId = staffedDepartment(world, departmentId);
  tables.transferRequests.insert({
    id: plannedId,
    patientId: null,
    fromOrganisationId: null,
    toOrganisationId: organisationId,
    toDepartmentId,
    requestedByUserId,
    reason: 'Admission planifiée',
    status: 'REQUESTED',
    note: null,
    createdAt: clock.now(),
  });
  for (const userId of receptionOf(world, organisationId, toDepartmentId)) {
    world.notify(userId, { category: 'TRANSFER_REQUESTED', titleKey: 'notifTransferRequested' });
  }
}

/** The facility finds who is coming: its staff among what waits for them, and whoever runs it among the planned stays. */
export function askToTakeIn(world: World, emergency: Emergency, organisationId: string): void {
  const { tables, clock } = world;
  const { id, patientId, category, responderUserId } = emergency;
  const departments = tables.departments.where((each) => each.organisationId === organisationId);
  const department = departments.find(({ kind }) => kind === 'EMERGENCY') ?? departments[0];
  const toDepartmentId = staffedDepartment(world, department?.id ?? null);
  // Another hospital was chosen after the first answer had got lost.
  if (tables.transferRequests.get(id)) tables.transferRequests.remove(id);
  if (tables.plannedAdmissions.get(id)) tables.plannedAdmissions.remove(id);
  const responder = tables.profiles.get(responderUserId)?.fullName ?? 'un professionnel';
  tables.transferRequests.insert({
    id,
    patientId,
    fromOrganisationId: null,
    toOrganisationId: organisationId,
    toDepartmentId,
    requestedByUserId: responderUserId ?? emergency.requesterUserId,
    reason: `Urgence (${categoryNames[category]}), avec ${responder}`,
    status: 'REQUESTED',
    note: null,
    createdAt: clock.now(),
  });
  if (department) {
    tables.plannedAdmissions.insert({
      id,
      departmentId: department.id,
      patientLabel: `Urgence, avec ${responder}`,
      plannedFor: clock.now(),
      adminNote: null,
      bedId: null,
      status: 'PLANNED',
      statusReason: null,
      createdAt: clock.now(),
    });
  }

  const news = {
    category: 'EMERGENCY_HANDOVER',
    titleKey: 'notifEmergencyHandover',
    priority: 'critical',
  } as const;
  const reception = receptionOf(world, organisationId, toDepartmentId);
  for (const userId of reception) world.notify(userId, news);
  for (const userId of managersOf(tables, organisationId)) {
    if (!reception.includes(userId)) world.notify(userId, { ...news, payload: { org_id: organisationId } });
  }
}
