import { randomInt } from 'node:crypto';
import type { LaboratoryProcedures, SpecimenRow, SpecimenStatus } from '../../contract/laboratory';
import type { WorklistRow } from '../../contract/workspace/worklist';
import { shortestText } from '../../contract/written_texts';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { plainCode } from '../engine/paper_code';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { mustHoldOrder, mustWorkInLaboratory, testsOf } from './orders';
import { statusOf, validResultOf } from './results';
import type { LabResult, Specimen } from './tables';

type SpecimenProcedures = Pick<
  LaboratoryProcedures,
  'lab_specimen_board' | 'find_specimen' | 'register_specimen' | 'receive_specimen' | 'reject_specimen'
>;

/** Far from each other, so that a digit typed wrongly leads to no other patient's tube. */
function drawSpecimenCode(tables: Tables): string {
  const code = `TV${randomInt(10_000_000, 100_000_000)}`;
  return tables.specimens.find((specimen) => specimen.code === code) ? drawSpecimenCode(tables) : code;
}

const isUrgent = ({ priority }: Pick<SpecimenRow, 'priority'>): boolean =>
  priority === 'URGENT' || priority === 'STAT';

const testNames = (tables: Tables, { orderId }: Readonly<Specimen>): string[] =>
  testsOf(tables, orderId).map(({ testName }) => testName);

const rowOf = (tables: Tables, specimen: Readonly<Specimen>): SpecimenRow => ({
  id: specimen.id,
  code: specimen.code,
  type: specimen.type,
  status: specimen.status,
  collected_at: specimen.collectedAt,
  lab_order_id: specimen.orderId,
  tests: testNames(tables, specimen),
  rejection_reason: specimen.rejectionReason,
  priority: tables.labOrders.mustGet(specimen.orderId).priority,
});

/** The specimens of the orders that belong to the laboratory. */
const specimensIn = ({ specimens, labOrders }: Tables, organisationId: string) =>
  specimens.where(({ orderId }) => labOrders.get(orderId)?.organisationId === organisationId);

const isRejected = ({ status }: { status: SpecimenStatus }): boolean =>
  status === 'REJECTED' || status === 'RECOLLECT_REQUESTED';

const isAlike = (one: Readonly<Specimen>, other: Readonly<Specimen>): boolean =>
  plainCode(one.type) === plainCode(other.type);

/** A new specimen takes the place of one that has to be taken again, first of one of its own type. */
function replaceRejected({ specimens }: Tables, taken: Readonly<Specimen>): void {
  const missing = specimens.where(
    ({ orderId, status, replacedById }) =>
      orderId === taken.orderId && status === 'RECOLLECT_REQUESTED' && replacedById === null,
  );
  const replaced = missing.find((each) => isAlike(each, taken)) ?? missing[0];
  if (replaced) specimens.update(replaced.id, { replacedById: taken.id });
}

/**
 * Whether whoever ordered the tests has to know that a tube was rejected: of one sent twice, the other may do, or tells
 * her already what is to be taken again.
 */
function isMissed({ specimens }: Tables, rejected: Readonly<Specimen>): boolean {
  if (rejected.status === 'RECOLLECT_REQUESTED') return rejected.replacedById === null;
  const doesInstead = (other: Readonly<Specimen>) =>
    other.orderId === rejected.orderId &&
    ((other.status === 'RECEIVED' && other.collectedAt > rejected.collectedAt) ||
      (['RECEIVED', 'RECOLLECT_REQUESTED'].includes(other.status) && isAlike(other, rejected)));
  return rejected.status === 'REJECTED' && !specimens.find(doesInstead);
}

export const specimenProcedures: Implementation<SpecimenProcedures> = {
  lab_specimen_board({ p_org, p_status }, caller, tables) {
    mustWorkInLaboratory(caller, tables, p_org);
    const urgency = (row: SpecimenRow) => Number(row.status === 'COLLECTED' && isUrgent(row));
    return specimensIn(tables, p_org)
      .filter(({ status }) => p_status === null || status === p_status)
      .map((specimen) => rowOf(tables, specimen))
      .sort(
        (one, other) => urgency(other) - urgency(one) || other.collected_at.localeCompare(one.collected_at),
      );
  },

  find_specimen({ p_code, p_org }, caller, tables) {
    mustWorkInLaboratory(caller, tables, p_org);
    const found = specimensIn(tables, p_org).find(({ code }) => code === plainCode(p_code));
    return found ? rowOf(tables, found) : null;
  },

  register_specimen({ p_order, p_org, p }, caller, tables, { clock }) {
    const order = mustHoldOrder(caller, tables, p_org, p_order);
    const specimen = tables.specimens.insert({
      code: drawSpecimenCode(tables),
      orderId: order.id,
      type: p.specimen_type.trim(),
      container: p.container.trim() || null,
      collectedByUserId: p.collected_by_me ? caller.mustBeSignedIn() : null,
      collectorName: p.collected_by_me ? null : p.collector_name.trim() || null,
      collectedAt: clock.now(),
      status: 'COLLECTED',
      rejectionReason: null,
      replacedById: null,
    });
    replaceRejected(tables, specimen);
    return rowOf(tables, specimen);
  },

  receive_specimen({ p_specimen, p_org }, caller, tables) {
    const { status, orderId } = tables.specimens.mustGet(p_specimen);
    mustHoldOrder(caller, tables, p_org, orderId);
    if (status === 'RECEIVED') return null;
    if (status !== 'COLLECTED') throw new Refusal('ALREADY_DECIDED', 409);
    tables.specimens.update(p_specimen, { status: 'RECEIVED' });
    return null;
  },

  reject_specimen({ p_specimen, p_org, p_reason, p_recollect }, caller, tables, world) {
    const specimen = tables.specimens.mustGet(p_specimen);
    const { patientId, prescriberUserId } = mustHoldOrder(caller, tables, p_org, specimen.orderId);
    const rejectionReason = p_reason.trim();
    if (rejectionReason.length < shortestText) throw new Refusal('REASON_REQUIRED');
    const status = p_recollect ? 'RECOLLECT_REQUESTED' : 'REJECTED';
    if (isRejected(specimen)) {
      // The first answer was lost on its way.
      if (specimen.status === status && specimen.rejectionReason === rejectionReason) return null;
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    const rejected = tables.specimens.update(p_specimen, {
      status,
      rejectionReason,
      ...(specimen.status === 'RECEIVED' && { usedUntil: world.clock.now() }),
    });
    const news = { category: 'LAB_SPECIMEN', titleKey: 'notifSpecimenRejected', priority: 'urgent' } as const;
    if (isMissed(tables, rejected)) world.notifyOf(patientId, prescriberUserId, news);
    if (p_recollect) world.notifySideOf(patientId, news);
    return null;
  },
};

/**
 * Whether a result that was sent may be of this very tube, and of somebody else's blood. Where there were others, nobody
 * knows which results are of this one, and the first correction ends the doubt.
 */
function hasDoubtfulResult(tables: Tables, { orderId, usedUntil = '' }: Readonly<Specimen>): boolean {
  const sent = testsOf(tables, orderId).flatMap(({ id }) => validResultOf(tables, id) ?? []);
  const isBefore = ({ validatedAt }: Readonly<LabResult>) => (validatedAt ?? '') < usedUntil;
  const isOnlyTube = tables.specimens.where((other) => other.orderId === orderId).length === 1;
  const isCorrected = sent.some((result) => result.correctionReason && !isBefore(result));
  return sent.some(isBefore) && (isOnlyTube || !isCorrected);
}

/** The specimens that were rejected and that none has replaced, for whoever ordered the tests. */
export const rejectedSpecimenItems = (caller: Caller, tables: Tables, _world: World): WorklistRow[] =>
  tables.specimens
    .where((specimen) => isMissed(tables, specimen))
    .flatMap((specimen) => {
      const order = tables.labOrders.mustGet(specimen.orderId);
      const isDoubtful = hasDoubtfulResult(tables, specimen);
      const status = statusOf(tables, order);
      const isDone = status === 'CANCELLED' || (status === 'RESULTED' && !isDoubtful);
      if (isDone || order.prescriberUserId !== caller.userId) return [];
      return {
        kind: specimen.status === 'REJECTED' ? 'SPECIMEN_REJECTED' : 'SPECIMEN_RECOLLECT',
        item_id: specimen.id,
        patient_id: order.patientId,
        patient_label: tables.patients.get(order.patientId)?.fullName ?? null,
        severity: isUrgent(order) ? 'URGENT' : 'WARNING',
        created_at: specimen.collectedAt,
        detail: {
          description: `${testNames(tables, specimen).join(', ')}\u00a0: ${specimen.rejectionReason}${
            isDoubtful ? ' — un résultat déjà reçu peut en venir' : ''
          }`,
        },
      };
    });
