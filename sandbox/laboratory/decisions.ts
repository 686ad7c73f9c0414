import { seedUserId } from '../account/seeds';
import type { Decision, Listing } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { orderTests, testsOf } from './orders';
import { statusOf } from './results';

/** What doctors do, as long as the application has no page on which they order tests. */
export const laboratoryDecisions: Record<string, Decision> = {
  order_lab_tests: {
    title: 'Order tests, as a doctor would',
    subjects: ({ patients }) => patients.all().map(({ id, fullName }) => ({ id, label: fullName })),
    fields: {
      tests: 'Tests, with commas between them',
      information: 'What the laboratory should know',
      priority: 'ROUTINE, URGENT or STAT',
      category: 'BIOLOGY or IMAGING',
    },
    decide(patientId, world, { tests = '', information = '', priority, category }) {
      const names = tests
        .split(',')
        .map((test) => test.trim())
        .filter(Boolean);
      if (names.length === 0) throw new Refusal('FIELDS_MISSING');
      const { careRelations, professionals } = world.tables;
      const doctor = careRelations.find(
        (relation) =>
          relation.patientId === patientId &&
          relation.endedAt === null &&
          professionals.get(relation.userId)?.profession === 'DOCTOR',
      );
      orderTests(world, {
        patientId,
        prescriberUserId: doctor?.userId ?? seedUserId('DOCTOR'),
        category: category === 'IMAGING' ? 'IMAGING' : 'BIOLOGY',
        priority: priority === 'STAT' || priority === 'URGENT' ? priority : 'ROUTINE',
        clinicalInfo: information.trim() || null,
        tests: names,
      });
      world.notifySideOf(patientId, { category: 'LAB_ORDER_CREATED', titleKey: 'notifLabOrderCreated' });
    },
  },
};

export const laboratoryListings: Record<string, Listing> = {
  laboratory_requests: {
    title: 'Requests for tests, with the code that the patient shows',
    scanned: 'code',
    rows: (tables) =>
      tables.labOrders
        .all()
        .sort((one, other) => other.orderedAt.localeCompare(one.orderedAt))
        .map((order) => ({
          code: order.code,
          patient: tables.patients.get(order.patientId)?.fullName ?? null,
          tests: testsOf(tables, order.id)
            .map(({ testName }) => testName)
            .join(', '),
          category: order.category,
          status: statusOf(tables, order),
          valid_until: order.validUntil,
          opened_by: tables.organisations.get(order.organisationId)?.legalName ?? null,
        })),
  },
};
