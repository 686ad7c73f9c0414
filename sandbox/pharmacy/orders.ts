import {
  nextOrderStatuses,
  type PharmacyOrderProcedures,
  type PharmacyOrderRow,
  type PharmacyOrderStatus,
} from '../../contract/pharmacy/orders';
import { shortestNote } from '../../contract/written_texts';
import { seedUserId } from '../account/seeds';
import type { Decision, Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { zoneLabel } from '../geo/zones';
import type { Tables } from '../tables';
import { leftToSell, recordSale } from './sales';
import type { PharmacyOrder, PrescriptionItem } from './tables';

const canBecome = (order: Readonly<PharmacyOrder>, status: PharmacyOrderStatus): boolean =>
  nextOrderStatuses[order.status]?.some((next) => next === status) ?? false;

/** The names of what was sold of the same prescription without the order: elsewhere, or at the pharmacy's own counter. */
function boughtElsewhere(tables: Tables, order: PharmacyOrder): string[] {
  const { prescriptionId, organisationId } = order;
  const version = tables.prescriptionVersions.find(
    (each) => each.prescriptionId === prescriptionId && each.status === 'SIGNED',
  );
  const isSoldElsewhere = (id: string) =>
    tables.dispensations.find((sale) => sale.itemId === id && sale.organisationId !== organisationId);
  const isSoldBefore = (item: PrescriptionItem) =>
    order.status !== 'COMPLETED' &&
    order.items.some(({ itemId, quantity }) => itemId === item.id && leftToSell(tables, item) < quantity);
  return tables.prescriptionItems
    .where(({ versionId }) => versionId === version?.id)
    .filter((item) => isSoldElsewhere(item.id) || isSoldBefore(item))
    .map(({ medicationName }) => medicationName);
}

function orderRow(tables: Tables, order: PharmacyOrder): PharmacyOrderRow {
  const { patientId } = tables.prescriptions.mustGet(order.prescriptionId);
  return {
    id: order.id,
    status: order.status,
    delivery_mode: order.deliveryMode,
    patient_name: tables.patients.get(patientId)?.fullName ?? null,
    created_at: order.createdAt,
    delivery_address: order.address,
    delivery_zone: zoneLabel(order.zoneCode),
    contact_phone: order.phone,
    items: order.items.map(({ itemId, quantity, unitPriceMinor }) => {
      const { medicationName, strength } = tables.prescriptionItems.mustGet(itemId);
      return { name: medicationName, strength, quantity, unit_price_minor: unitPriceMinor };
    }),
    bought_elsewhere: boughtElsewhere(tables, order),
    total_minor: order.totalMinor,
    currency: order.currency,
  };
}

/** What was handed over is sold, as far as no counter has sold it meanwhile. */
function sellOrder(world: World, userId: string, { items, organisationId }: PharmacyOrder): void {
  const { tables } = world;
  const lines = items.flatMap(({ itemId, quantity }) => {
    const left = Math.min(quantity, leftToSell(tables, tables.prescriptionItems.mustGet(itemId)));
    return left > 0 ? [{ itemId, quantity: left }] : [];
  });
  const [first] = lines;
  if (!first) return;
  const { versionId } = tables.prescriptionItems.mustGet(first.itemId);
  recordSale(world, { organisationId, userId }, versionId, lines);
}

/** No pharmacy hands over any more what was ordered. */
export function cancelOrders({ pharmacyOrders }: Tables, isMeant: (order: PharmacyOrder) => boolean): void {
  for (const { id, status } of pharmacyOrders.where(isMeant)) {
    const hasEnded = status === 'COMPLETED' || status === 'REJECTED';
    if (!hasEnded) pharmacyOrders.update(id, { status: 'CANCELLED' });
  }
}

/** An order whose last medicine was just sold at the pharmacy's own counter waits there no longer. */
export function closeFetchedOrders(tables: Tables, organisationId: string, soldItems: string[]): void {
  const isSold = (id: string) => leftToSell(tables, tables.prescriptionItems.mustGet(id)) === 0;
  for (const { id, status, items } of tables.pharmacyOrders.where(
    (order) => order.organisationId === organisationId,
  )) {
    const ids = items.map(({ itemId }) => itemId);
    const isOpen = nextOrderStatuses[status] !== undefined;
    if (isOpen && ids.some((each) => soldItems.includes(each)) && ids.every(isSold)) {
      tables.pharmacyOrders.update(id, { status: 'COMPLETED' });
    }
  }
}

/** Does what a pharmacy asks for, and tells the patient. */
export function moveOrder(
  world: World,
  userId: string,
  orderId: string,
  status: PharmacyOrderStatus,
  writtenNote: string | null,
): void {
  const { tables } = world;
  const order = tables.pharmacyOrders.mustGet(orderId);
  const isPickedUp = status === 'OUT_FOR_DELIVERY' && order.deliveryMode === 'PICKUP';
  if (!canBecome(order, status) || isPickedUp) {
    throw new Refusal('INVALID_ORDER_TRANSITION');
  }
  const note = writtenNote?.trim() ?? '';
  if (status === 'REJECTED' && note.length < shortestNote) throw new Refusal('REASON_REQUIRED');
  tables.pharmacyOrders.update(order.id, { status, note: note || order.note });
  if (status === 'COMPLETED') sellOrder(world, userId, order);
  const { patientId } = tables.prescriptions.mustGet(order.prescriptionId);
  world.notifySideOf(patientId, {
    category: 'PHARMACY_ORDER_STATUS',
    titleKey: 'notifPharmacyOrderStatus',
  });
}

export const pharmacyOrderProcedures: Implementation<PharmacyOrderProcedures> = {
  pharmacy_orders_inbox({ p_org }, caller, tables) {
    caller.mustWorkAt(p_org);
    return tables.pharmacyOrders
      .where(({ organisationId }) => organisationId === p_org)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
      .map((order) => orderRow(tables, order));
  },

  pharmacy_order_update({ p_order, p_status: status, p_note }, caller, tables, world) {
    const order = tables.pharmacyOrders.mustGet(p_order);
    caller.mustWorkAt(order.organisationId);
    // Asked a second time, because the first answer was lost.
    if (order.status === status) return null;
    moveOrder(world, caller.mustBeSignedIn(), order.id, status, p_note);
    return null;
  },
};

/** Pharmacies without an account have nobody who could answer in the application. */
const orderDecision = (title: string, status: PharmacyOrderStatus, note?: string): Decision => ({
  title,
  subjects: ({ pharmacyOrders, organisations, prescriptions, patients }) =>
    pharmacyOrders
      .where((order) => canBecome(order, status))
      .filter(({ organisationId }) => organisations.get(organisationId)?.ownerUserId === null)
      .map(({ id, organisationId, prescriptionId }) => {
        const patient = patients.get(prescriptions.get(prescriptionId)?.patientId);
        return { id, label: `${organisations.get(organisationId)?.legalName}: ${patient?.fullName}` };
      }),
  fields: note === undefined ? undefined : { note },
  decide: (orderId, world, written) =>
    moveOrder(world, seedUserId('PHARMACY'), orderId, status, written.note ?? null),
});

export const pharmacyOrderDecisions: Record<string, Decision> = {
  accept_pharmacy_order: orderDecision('Accept an order of medicines', 'ACCEPTED', 'Message'),
  reject_pharmacy_order: orderDecision('Decline an order of medicines', 'REJECTED', 'Reason'),
  hand_over_pharmacy_order: orderDecision('Hand over ordered medicines', 'COMPLETED'),
};
