import { roundMinor } from '../../contract/money';
import {
  nextOrderStatuses,
  type OrderStatus,
  type PharmacyOrderProcedures,
  type PharmacyOrderRow,
} from '../../contract/pharmacy/orders';
import { shortestNote } from '../../contract/written_texts';
import { seedUserId } from '../account/seeds';
import type { Decision, Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { zoneLabel } from '../geo/zones';
import type { Tables } from '../tables';
import { statusOf } from './my_prescriptions';
import { leftToSell, mustServe, recordSale } from './sales';
import type { OrderedItem, PharmacyOrder } from './tables';

const canBecome = (order: Readonly<PharmacyOrder>, status: OrderStatus): boolean =>
  nextOrderStatuses[order.status]?.some((next) => next === status) ?? false;

const isOpen = ({ status }: PharmacyOrder): boolean => nextOrderStatuses[status] !== undefined;

/** First what waits for an answer, then what is to be handed over; what is over comes last. */
const urgencyOf = (order: PharmacyOrder): number =>
  order.status === 'SUBMITTED' ? 0 : isOpen(order) ? 1 : 2;

/** As she read it when she ordered: the price is of that product. */
const nameOf = ({ prescriptionItems }: Tables, { itemId, productName }: OrderedItem): string =>
  productName ?? prescriptionItems.mustGet(itemId).medicationName;

/** The names of what was sold since then without the order: elsewhere, or at the pharmacy's own counter. */
function boughtElsewhere(tables: Tables, order: PharmacyOrder): string[] {
  const isSoldElsewhere = (id: string) =>
    tables.dispensations.find(
      (sale) =>
        sale.itemId === id && sale.organisationId !== order.organisationId && sale.at > order.createdAt,
    );
  return order.items.flatMap((ordered) => {
    const { itemId, quantity } = ordered;
    const left = leftToSell(tables, tables.prescriptionItems.mustGet(itemId));
    const isSoldBefore = order.status !== 'COMPLETED' && left < quantity;
    if (!isSoldBefore && !isSoldElsewhere(itemId)) return [];
    // Of what was sold in part she still needs the rest.
    const name = nameOf(tables, ordered);
    return isSoldBefore && left > 0 ? `${name} × ${quantity - left}` : name;
  });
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
    items: order.items.map((ordered) => {
      const { strength } = tables.prescriptionItems.mustGet(ordered.itemId);
      const name = nameOf(tables, ordered);
      return {
        name,
        // Some products have it in their name, and twice it reads like the double.
        strength: strength && name.includes(strength) ? null : strength,
        quantity: ordered.quantity,
        unit_price_minor: ordered.unitPriceMinor,
      };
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

function tellPatient(world: World, { prescriptionId }: PharmacyOrder): void {
  const { patientId } = world.tables.prescriptions.mustGet(prescriptionId);
  world.notifySideOf(patientId, {
    category: 'PHARMACY_ORDER_STATUS',
    titleKey: 'notifPharmacyOrderStatus',
  });
}

/** Nobody fetches any more what was ordered on a prescription that has expired, or at a pharmacy that is closed. */
export function endOldOrders(world: World): void {
  const { tables, clock } = world;
  for (const order of tables.pharmacyOrders.where(isOpen)) {
    const isClosed = tables.organisations.get(order.organisationId)?.status !== 'VERIFIED';
    const prescription = tables.prescriptions.mustGet(order.prescriptionId);
    // What is on its way was handed over while it still held.
    const isLate = order.status !== 'OUT_FOR_DELIVERY' && statusOf(tables, clock, prescription) === 'EXPIRED';
    if (!isClosed && !isLate) continue;
    tables.pharmacyOrders.update(order.id, { status: 'CANCELLED' });
    tellPatient(world, order);
  }
}

/** What was replaced isn't handed over any more; the rest of the order is. */
export function takeFromOrders(world: World, replacedId: string): void {
  for (const order of world.tables.pharmacyOrders.where(isOpen)) {
    const replaced = order.items.find(({ itemId }) => itemId === replacedId);
    if (!replaced) continue;
    const items = order.items.filter((each) => each !== replaced);
    const price = roundMinor((replaced.unitPriceMinor ?? 0) * replaced.quantity);
    const totalMinor = order.totalMinor && order.totalMinor - price;
    // It lies packed with the others: only whoever prepares the order once more takes it out.
    const status = order.status === 'READY' ? 'ACCEPTED' : order.status;
    world.tables.pharmacyOrders.update(
      order.id,
      items.length === 0 ? { status: 'CANCELLED' } : { items, totalMinor, status },
    );
    tellPatient(world, order);
  }
}

/** An order whose last medicine was just sold waits no longer: there it is complete, at other pharmacies needless. */
export function closeFetchedOrders(tables: Tables, organisationId: string, soldItems: string[]): void {
  const isSold = (id: string) => leftToSell(tables, tables.prescriptionItems.mustGet(id)) === 0;
  for (const order of tables.pharmacyOrders.where(isOpen)) {
    // Somebody is on her way with it: only what stands on the order tells the pharmacy to call her back.
    if (order.status === 'OUT_FOR_DELIVERY') continue;
    const ids = order.items.map(({ itemId }) => itemId);
    if (!ids.some((each) => soldItems.includes(each)) || !ids.every(isSold)) continue;
    const status = order.organisationId === organisationId ? 'COMPLETED' : 'CANCELLED';
    tables.pharmacyOrders.update(order.id, { status });
  }
}

/** Does what a pharmacy asks for, and tells the patient. */
export function moveOrder(
  world: World,
  userId: string,
  orderId: string,
  status: OrderStatus,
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
  if (status === 'COMPLETED') {
    sellOrder(world, userId, order);
    const sold = order.items.map(({ itemId }) => itemId);
    closeFetchedOrders(tables, order.organisationId, sold);
  }
  tellPatient(world, order);
}

export const pharmacyOrderProcedures: Implementation<PharmacyOrderProcedures> = {
  pharmacy_orders_inbox({ p_org }, caller, tables) {
    mustServe(caller, tables, p_org);
    return tables.pharmacyOrders
      .where(({ organisationId }) => organisationId === p_org)
      .sort((one, other) => urgencyOf(one) - urgencyOf(other) || other.createdAt.localeCompare(one.createdAt))
      .map((order) => orderRow(tables, order));
  },

  pharmacy_order_update({ p_order, p_status: status, p_note }, caller, tables, world) {
    const order = tables.pharmacyOrders.mustGet(p_order);
    mustServe(caller, tables, order.organisationId);
    // Asked a second time, because the first answer was lost.
    if (order.status === status) return null;
    moveOrder(world, caller.mustBeSignedIn(), order.id, status, p_note);
    return null;
  },
};

/** Pharmacies without an account have nobody who could answer in the application. */
const orderDecision = (title: string, status: OrderStatus, note?: string): Decision => ({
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
