/*
 * Defines the figures that a report can show about tasks, prescriptions, tests, nursing and
 * midwifery. Each figure carries its words and a function that lists, for one user, the entries
 * behind it. These functions are not given the period: they return entries of any date, each with
 * the moment that places it in time. Small builders (tasks, handoffs, ofPregnancy) take a
 * condition or a reader and return such a function, so figures of one family differ only in what
 * they select.
 */
import type { World } from '../engine/world';
import type { CareTask } from '../workspace/tables';
import { forPatient, type Indicator, patientName } from './indicator';

/** What was asked of her by name; what is for a whole ward is nobody's own work until she has done it. */
const tasks =
  (isMeant: (task: Readonly<CareTask>, world: World) => boolean): Indicator['items'] =>
  (world, userId) => {
    const { careTasks, careTaskEvents } = world.tables;
    // The moment a task reached its present status, taken from the last event that led to it. A
    // task done at 10:00, reopened and done again at 14:00 counts at 14:00. A task with no such
    // event, for example one still as it was created, falls back on its creation.
    const decidedAt = ({ id, status, createdAt }: Readonly<CareTask>) =>
      careTaskEvents.where(({ taskId, toStatus }) => taskId === id && toStatus === status).at(-1)?.at ??
      createdAt;
    // A task without a patient keeps a null detail and is still counted.
    return careTasks
      .where((task) => task.assignedUserId === userId && isMeant(task, world))
      .map((task) => ({
        at: decidedAt(task),
        label: task.title,
        detail: task.patientId && patientName(world.tables, task.patientId),
        patientId: task.patientId,
      }));
  };

/**
 * A task without a due time is never overdue, and one due at this very moment is not overdue yet.
 */
const isOverdue = ({ dueAt }: Readonly<CareTask>, { clock }: World): boolean =>
  dueAt !== null && dueAt < clock.now();

/**
 * The conditions do not overlap, so a task is counted in one figure at a time. Being overdue takes
 * precedence over being planned or in progress: a task begun and due at 09:00 is in t_in_progress
 * until then and in t_late afterwards. Once it is done, cancelled or noted as not done, its due
 * time no longer matters. A new open status would need a place both here and in t_late.
 */
export const taskFigures: Indicator[] = [
  {
    code: 't_planned',
    label: ['Tâches à faire', 'Tasks to do'],
    kind: 'action',
    scope: 'now',
    definition: "Tâches qui vous sont confiées, pas commencées, et dont l'échéance n'est pas passée.",
    items: tasks((task, world) => task.status === 'PLANNED' && !isOverdue(task, world)),
  },
  {
    code: 't_late',
    label: ['Tâches en retard', 'Overdue tasks'],
    kind: 'late',
    scope: 'now',
    definition: "Tâches qui vous sont confiées, pas terminées, et dont l'échéance est passée.",
    items: tasks(
      (task, world) => (task.status === 'PLANNED' || task.status === 'IN_PROGRESS') && isOverdue(task, world),
    ),
  },
  {
    code: 't_done',
    label: ['Tâches faites', 'Tasks done'],
    kind: 'done',
    scope: 'period',
    definition: 'Tâches qui vous sont confiées, au jour où elles ont été notées comme faites.',
    items: tasks(({ status }) => status === 'DONE'),
  },
  {
    code: 't_in_progress',
    label: ['Tâches en cours', 'Tasks in progress'],
    kind: 'in_progress',
    scope: 'now',
    definition: "Tâches qui vous sont confiées, commencées, et dont l'échéance n'est pas passée.",
    items: tasks((task, world) => task.status === 'IN_PROGRESS' && !isOverdue(task, world)),
  },
  {
    code: 't_not_done',
    label: ['Tâches annulées ou non faites', 'Tasks cancelled or not done'],
    kind: 'cancelled',
    scope: 'period',
    definition:
      'Tâches qui vous sont confiées, au jour où elles ont été annulées ou notées comme non faites.',
    items: tasks(({ status }) => status === 'CANCELLED' || status === 'NOT_DONE'),
  },
];

export const doctorFigures: Indicator[] = [
  {
    code: 'p_signed',
    label: ['Ordonnances signées', 'Signed prescriptions'],
    kind: 'validated',
    scope: 'period',
    definition: 'Ordonnances, au jour de leur signature.',
    // Counts signed versions, not prescriptions: one prescription signed in two versions gives two
    // entries, each at its own signature.
    items: ({ tables }, userId) =>
      tables.prescriptionVersions.all().flatMap(({ prescriptionId, signedAt }) => {
        // The patient and the prescriber are kept on the prescription, not on its versions.
        const { patientId, prescriberUserId } = tables.prescriptions.mustGet(prescriptionId);
        // TypeScript follows this constant to know that signedAt is not null in the next line, so
        // the null check has to stay part of it.
        const isTheirs = signedAt !== null && prescriberUserId === userId;
        return isTheirs ? [forPatient(tables, patientId, signedAt)] : [];
      }),
  },
  {
    code: 'o_ordered',
    label: ['Examens demandés', 'Tests ordered'],
    kind: 'done',
    scope: 'period',
    definition: "Demandes d'analyse et d'imagerie qui n'ont pas été annulées, au jour de la demande.",
    // One entry for each order, whatever the number of tests in it: an order for three tests
    // counts once and names all three in its detail.
    items: ({ tables }, userId) =>
      tables.labOrders
        .where(({ prescriberUserId, cancelledAt }) => prescriberUserId === userId && cancelledAt === null)
        .map(({ id, orderedAt, patientId }) => {
          const tests = tables.labOrderItems.where(({ orderId }) => orderId === id);
          const detail = tests.map(({ testName }) => testName).join(', ');
          return forPatient(tables, patientId, orderedAt, { detail });
        }),
  },
];

/**
 * A validated handover is dated by its validation. A draft has no such date yet and is dated by
 * its creation.
 */
const handoffs =
  (status: 'DRAFT' | 'VALIDATED'): Indicator['items'] =>
  ({ tables }, userId) =>
    tables.handoffs
      .where((handoff) => handoff.authorUserId === userId && handoff.status === status)
      .map(({ patientId, createdAt, validatedAt }) =>
        forPatient(tables, patientId, validatedAt ?? createdAt),
      );

export const nursingFigures: Indicator[] = [
  {
    code: 'n_doses',
    label: ['Médicaments administrés', 'Medicines given'],
    kind: 'done',
    scope: 'period',
    definition: 'Prises que vous avez notées comme données à des patients.',
    // Doses that a nurse records for herself as a patient are left out, since they are not her
    // work. A patient without a user account still counts, as no user id is then equal to hers. A
    // dose noted without the time it was taken is placed at its scheduled time.
    items: ({ tables }, userId) =>
      tables.medicationDoses
        .where(
          ({ recordedByUserId, status, patientId }) =>
            recordedByUserId === userId &&
            (status === 'TAKEN' || status === 'TAKEN_LATE') &&
            tables.patients.get(patientId)?.userId !== userId,
        )
        .map(({ planId, patientId, takenAt, scheduledAt }) =>
          forPatient(tables, patientId, takenAt ?? scheduledAt, {
            detail: tables.medicationPlans.get(planId)?.medicationName,
          }),
        ),
  },
  {
    code: 'n_readings',
    label: ['Constantes relevées', 'Vital signs taken'],
    kind: 'done',
    scope: 'period',
    definition: 'Mesures que vous avez notées pour des patients ; celles déclarées fausses ne comptent pas.',
    // Only values entered as a professional count, so those from any other source are left out, as
    // are those no longer active. The detail is written the French way: 36.5 becomes "36,5",
    // followed by the unit.
    items: ({ tables }, userId) =>
      tables.measurements
        .where(
          ({ recordedBy, source, status }) =>
            recordedBy === userId && source === 'PROFESSIONAL_ENTRY' && status === 'ACTIVE',
        )
        .map(({ patientId, measuredAt, value, unit }) =>
          forPatient(tables, patientId, measuredAt, {
            detail: `${String(value).replace('.', ',')} ${unit}`,
          }),
        ),
  },
  {
    code: 'n_handoffs_draft',
    label: ['Transmissions à valider', 'Handovers to validate'],
    kind: 'action',
    scope: 'now',
    definition: 'Transmissions que vous avez commencées et pas encore validées.',
    items: handoffs('DRAFT'),
  },
  {
    code: 'n_handoffs',
    label: ['Transmissions validées', 'Handovers validated'],
    kind: 'validated',
    scope: 'period',
    definition: 'Transmissions, au jour de leur validation.',
    items: handoffs('VALIDATED'),
  },
];

/**
 * Visits and deliveries know their pregnancy but not their patient, so the patient is looked up
 * through the pregnancy. The reader has only to give the pregnancy and the moment.
 */
const ofPregnancy =
  (read: (world: World, userId: string) => { pregnancyId: string; at: string }[]): Indicator['items'] =>
  (world, userId) =>
    read(world, userId).map(({ pregnancyId, at }) =>
      forPatient(world.tables, world.tables.pregnancies.mustGet(pregnancyId).patientId, at),
    );

/**
 * A delivery has the same id as its pregnancy, which is why m_deliveries passes its own id as
 * pregnancyId. Visits belong to whoever noted them, a delivery to whoever attended it.
 */
export const midwifeFigures: Indicator[] = [
  {
    code: 'm_prenatal',
    label: ['Visites prénatales', 'Prenatal visits'],
    kind: 'done',
    scope: 'period',
    definition: 'Visites prénatales que vous avez notées.',
    items: ofPregnancy(({ tables }, userId) =>
      tables.prenatalVisits
        .where(({ authorUserId }) => authorUserId === userId)
        .map(({ pregnancyId, visitAt }) => ({ pregnancyId, at: visitAt })),
    ),
  },
  {
    code: 'm_deliveries',
    label: ['Accouchements', 'Deliveries'],
    kind: 'done',
    scope: 'period',
    definition: 'Accouchements que vous avez assistés.',
    items: ofPregnancy(({ tables }, userId) =>
      tables.deliveries
        .where(({ attendantUserId }) => attendantUserId === userId)
        .map(({ id, deliveredAt }) => ({ pregnancyId: id, at: deliveredAt })),
    ),
  },
  {
    code: 'm_postnatal',
    label: ['Visites postnatales', 'Postnatal visits'],
    kind: 'done',
    scope: 'period',
    definition: 'Visites postnatales que vous avez notées.',
    items: ofPregnancy(({ tables }, userId) =>
      tables.postnatalVisits
        .where(({ authorUserId }) => authorUserId === userId)
        .map(({ pregnancyId, visitAt }) => ({ pregnancyId, at: visitAt })),
    ),
  },
];
