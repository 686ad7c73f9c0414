import { isOpenPrescription } from '../../contract/pharmacy/my_prescriptions';
import type { Decision } from '../engine/implementation';
import type { World } from '../engine/world';
import { mayStandFor } from './ingredients';
import { signedLinesOf } from './my_prescriptions';
import { takeFromOrders } from './orders';
import { leftToSell } from './sales';
import { stopTreatments } from './stopped_treatments';
import type { PrescriptionItem, SubstitutionRequest } from './tables';

type Asked = Pick<SubstitutionRequest, 'itemId' | 'organisationId' | 'proposedName' | 'reason'> &
  Partial<Pick<SubstitutionRequest, 'id' | 'createdAt'>>;

/** Asks the prescriber, for a pharmacy that hasn't got a medicine, for another one. */
export function askForSubstitute({ tables, clock }: World, asked: Asked): Readonly<SubstitutionRequest> {
  const { versionId } = tables.prescriptionItems.mustGet(asked.itemId);
  const { prescriptionId } = tables.prescriptionVersions.mustGet(versionId);
  const { patientId, prescriberUserId } = tables.prescriptions.mustGet(prescriptionId);
  return tables.substitutionRequests.insert({
    createdAt: clock.now(),
    ...asked,
    patientId,
    prescriberUserId,
    status: 'REQUESTED',
  });
}

/** No pharmacy hands over any more what has been replaced. */
function takeOff(world: World, { id, versionId }: PrescriptionItem): void {
  const { tables } = world;
  const { prescriptionItems, prescriptionVersions, prescriptions } = tables;
  prescriptionItems.update(id, { versionId: '' });
  takeFromOrders(world, id);
  const { prescriptionId } = prescriptionVersions.mustGet(versionId);
  const left = signedLinesOf(tables, prescriptionId);
  if (left.length === 0) prescriptions.update(prescriptionId, { status: 'REVOKED' });
  else if (left.every((line) => leftToSell(tables, line) === 0)) {
    prescriptions.update(prescriptionId, { status: 'DISPENSED' });
  }
}

/** What a prescriber has just signed answers the pharmacy where a medicine of it can stand for the missing one. */
export function answerSubstitutions(world: World, signedVersionId: string): void {
  const { tables } = world;
  const { prescriptionId } = tables.prescriptionVersions.mustGet(signedVersionId);
  const { patientId, prescriberUserId } = tables.prescriptions.mustGet(prescriptionId);
  const names = signedLinesOf(tables, prescriptionId).map(({ medicationName }) => medicationName);
  for (const request of tables.substitutionRequests.where(
    (each) =>
      each.status === 'REQUESTED' &&
      each.patientId === patientId &&
      each.prescriberUserId === prescriberUserId,
  )) {
    const item = tables.prescriptionItems.get(request.itemId);
    const isSold = tables.dispensations.find(({ itemId }) => itemId === request.itemId) !== undefined;
    if (!item || isSold || !names.some((name) => mayStandFor(tables, name, item.medicationName))) continue;
    tables.substitutionRequests.update(request.id, { status: 'ACCEPTED' });
    takeOff(world, item);
    stopTreatments(world, patientId, [item.id]);
    world.notifySideOf(patientId, {
      category: 'SUBSTITUTION_ANSWERED',
      titleKey: 'notifSubstitutionAnswered',
    });
  }
}

export const substitutionDecisions: Record<string, Decision> = {
  ask_for_substitute: {
    title: 'Ask the doctor, as a pharmacy, for another medicine',
    fields: { proposed: 'Medicine that the pharmacy has' },
    subjects: (tables) =>
      tables.prescriptions
        .where(({ status }) => isOpenPrescription(status))
        .flatMap(({ id, patientId }) =>
          signedLinesOf(tables, id)
            .filter(
              (line) =>
                !tables.dispensations.find(({ itemId }) => itemId === line.id) &&
                !tables.substitutionRequests.find(({ itemId }) => itemId === line.id),
            )
            .map((line) => ({
              id: line.id,
              label: `${tables.patients.get(patientId)?.fullName}: ${line.medicationName}`,
            })),
        ),
    decide(itemId, world, { proposed = '' }) {
      const { organisations } = world.tables;
      const pharmacy = organisations.find(({ type, status }) => type === 'PHARMACY' && status === 'VERIFIED');
      const { patientId } = askForSubstitute(world, {
        itemId,
        organisationId: pharmacy?.id ?? '',
        proposedName: proposed,
        reason: 'Rupture de stock',
      });
      world.notifySideOf(patientId, {
        category: 'SUBSTITUTION_REQUESTED',
        titleKey: 'notifSubstitutionRequested',
      });
    },
  },
};
