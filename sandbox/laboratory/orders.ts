import { labOrderValidFor, type OpenedLabOrder } from '../../contract/laboratory';
import type { Caller } from '../engine/caller';
import { addDays } from '../engine/days';
import { drawPaperCode, plainCode } from '../engine/paper_code';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import type { LabOrder, LabOrderItem } from './tables';

interface WrittenOrder extends Pick<LabOrder, 'patientId' | 'prescriberUserId' | 'category'> {
  id?: string;
  tests: readonly string[];
  priority?: LabOrder['priority'];
  clinicalInfo?: string | null;
  /** Now, when nothing else is said. */
  orderedAt?: string;
}

/** Writes a request with its tests, and draws the code that the patient shows at a laboratory. */
export function orderTests(
  { tables, clock }: World,
  { tests, orderedAt = clock.now(), ...written }: WrittenOrder,
): Readonly<LabOrder> {
  const order = tables.labOrders.insert({
    priority: 'ROUTINE',
    clinicalInfo: null,
    ...written,
    code: drawPaperCode(),
    validUntil: addDays(clock.dayOf(orderedAt), labOrderValidFor),
    organisationId: null,
    orderedAt,
    cancelledAt: null,
  });
  for (const [index, testName] of tests.entries()) {
    const id = seedId(`lab test ${order.id} ${testName} ${index}`);
    tables.labOrderItems.insert({ id, orderId: order.id, lineNo: index + 1, testName });
  }
  return order;
}

export const testsOf = ({ labOrderItems }: Tables, orderId: string): Readonly<LabOrderItem>[] =>
  labOrderItems.where((item) => item.orderId === orderId).sort((one, other) => one.lineNo - other.lineNo);

const examiners = { BIOLOGY: 'LABORATORY', IMAGING: 'IMAGING_CENTER' } as const;

/** Answers the kind of examination that is made there. */
export function mustWorkInLaboratory(
  caller: Caller,
  { organisations }: Tables,
  organisationId: string,
): LabOrder['category'] {
  const { type, status } = organisations.mustGet(organisationId);
  caller.mustWorkAt(organisationId);
  caller.must(Object.values<string>(examiners).includes(type) && status === 'VERIFIED');
  return type === examiners.IMAGING ? 'IMAGING' : 'BIOLOGY';
}

/** Whoever answers for a laboratory may have no profession of her own. */
export const managesLaboratory = (caller: Caller, { organisations }: Tables): boolean =>
  organisations.find(
    ({ id, type }) => Object.values<string>(examiners).includes(type) && caller.manages(id),
  ) !== undefined;

/** For what is done with a request that the laboratory has opened. */
export function mustHoldOrder(
  caller: Caller,
  tables: Tables,
  organisationId: string,
  orderId: string,
): Readonly<LabOrder> {
  mustWorkInLaboratory(caller, tables, organisationId);
  const order = tables.labOrders.mustGet(orderId);
  caller.must(order.organisationId === organisationId && order.cancelledAt === null);
  return order;
}

/** Why a laboratory can't take a request on; null when it can. One that it has opened already never expires there. */
function obstacleTo(
  { clock }: World,
  order: Readonly<LabOrder> | undefined,
  organisationId: string,
  examined: LabOrder['category'],
): string | null {
  if (!order) return 'NOT_FOUND';
  if (order.cancelledAt) return 'CANCELLED';
  if (order.organisationId === organisationId) return null;
  if (order.organisationId) return 'OTHER_LABORATORY';
  if (order.category !== examined) return `${order.category}_ONLY`;
  return order.validUntil < clock.today() ? 'EXPIRED' : null;
}

const unavailable = (status: string): OpenedLabOrder => ({
  available: false,
  status,
  patient_name: null,
  patient_birth_year: null,
  clinical_info: null,
  lab_order_id: null,
  items: null,
});

/** A tube that was parted from its request leads to it as well. */
function orderBehind({ labOrders, specimens }: Tables, code: string): Readonly<LabOrder> | undefined {
  const tube = specimens.find((specimen) => specimen.code === code);
  return tube ? labOrders.get(tube.orderId) : labOrders.find((order) => plainCode(order.code) === code);
}

export function openOrder(
  { p_token, p_org }: { p_token: string; p_org: string },
  caller: Caller,
  tables: Tables,
  world: World,
): OpenedLabOrder {
  const examined = mustWorkInLaboratory(caller, tables, p_org);
  const order = orderBehind(tables, plainCode(p_token));
  const obstacle = obstacleTo(world, order, p_org, examined);
  if (!order || obstacle) return unavailable(obstacle ?? 'NOT_FOUND');
  if (!order.organisationId) tables.labOrders.update(order.id, { organisationId: p_org });
  const patient = tables.patients.get(order.patientId);
  return {
    available: true,
    status: 'AVAILABLE',
    patient_name: patient?.fullName ?? null,
    patient_birth_year: patient ? Number(patient.dateOfBirth.slice(0, 4)) : null,
    clinical_info: order.clinicalInfo,
    lab_order_id: order.id,
    items: testsOf(tables, order.id).map(({ id, testName }) => ({ item_id: id, test_name: testName })),
  };
}
