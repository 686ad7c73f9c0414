import {
  isOpenPrescription,
  type MyPrescriptionProcedures,
  type PrescriptionTrackingRow,
  type PurchaseRow,
} from '../../contract/pharmacy/my_prescriptions';
import { shortestNote } from '../../contract/written_texts';
import { notifyManagers } from '../account/managers';
import type { Caller } from '../engine/caller';
import type { Clock } from '../engine/clock';
import { mustBeHours } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { offerFrom, offersIn, sumOf } from './offers';
import { leftToSell, startTreatment } from './sales';
import type { Prescription, PrescriptionItem } from './tables';

const signedVersionOf = ({ prescriptionVersions }: Tables, prescriptionId: string) =>
  prescriptionVersions.find((each) => each.prescriptionId === prescriptionId && each.status === 'SIGNED');

export const signedLinesOf = (tables: Tables, prescriptionId: string): Readonly<PrescriptionItem>[] => {
  const version = signedVersionOf(tables, prescriptionId);
  return tables.prescriptionItems
    .where(({ versionId }) => versionId === version?.id)
    .sort((one, other) => one.lineNo - other.lineNo);
};

/** The state that patients read: what nobody has bought in time has expired. */
export function statusOf(tables: Tables, clock: Clock, { id, status }: Prescription): Prescription['status'] {
  const validUntil = signedVersionOf(tables, id)?.validUntil ?? '';
  return isOpenPrescription(status) && validUntil < clock.today() ? 'EXPIRED' : status;
}

function mustOwn(caller: Caller, { prescriptions }: Tables, prescriptionId: string): Readonly<Prescription> {
  const prescription = prescriptions.mustGet(prescriptionId);
  caller.mustActFor(prescription.patientId);
  caller.must(prescription.status !== 'DRAFT');
  return prescription;
}

function trackingOf(tables: Tables, clock: Clock, prescription: Prescription): PrescriptionTrackingRow {
  const items = signedLinesOf(tables, prescription.id).map((line) => {
    const plan = tables.medicationPlans.find(({ prescriptionItemId }) => prescriptionItemId === line.id);
    const isRunning = plan?.status === 'ACTIVE' || plan?.status === 'INTERRUPTION_REPORTED';
    const hasEnded = plan?.endDate ? plan.endDate < clock.today() : false;
    return {
      item_id: line.id,
      bought: leftToSell(tables, line) === 0,
      treatment: plan ? (isRunning && !hasEnded ? 'ACTIVE' : 'COMPLETED') : null,
    };
  });
  const bought = items.filter((item) => item.bought).length;
  const isOpen = isOpenPrescription(statusOf(tables, clock, prescription));
  const stageOfBuying = bought === 0 ? 'to_buy' : 'partially_bought';
  const stageOfTaking = items.every(({ treatment }) => treatment === 'COMPLETED')
    ? 'completed'
    : 'in_treatment';
  return {
    prescription_id: prescription.id,
    stage: bought === items.length ? stageOfTaking : isOpen ? stageOfBuying : null,
    items_total: items.length,
    items_bought: bought,
    prescriber_name: tables.profiles.get(prescription.prescriberUserId)?.fullName ?? null,
    items,
  };
}

/** What was sold at one pharmacy on one day is one purchase. */
function purchasesOf(tables: Tables, clock: Clock, lines: PrescriptionItem[]): PurchaseRow[] {
  const purchases = new Map<string, PurchaseRow & { items: { name: string; quantity: number }[] }>();
  const sales = tables.dispensations
    .where(({ itemId }) => lines.some(({ id }) => id === itemId))
    .sort((one, other) => one.at.localeCompare(other.at));
  for (const { itemId, organisationId, quantity, at } of sales) {
    const date = clock.dayOf(at);
    const pharmacy = tables.organisations.get(organisationId)?.legalName ?? '';
    const purchase = purchases.get(`${date} ${organisationId}`) ?? { date, pharmacy, items: [] };
    const name = tables.prescriptionItems.get(itemId)?.medicationName ?? '';
    const sameMedicine = purchase.items.find((item) => item.name === name);
    if (sameMedicine) sameMedicine.quantity += quantity;
    else purchase.items.push({ name, quantity });
    purchases.set(`${date} ${organisationId}`, purchase);
  }
  return [...purchases.values()];
}

export const myPrescriptionProcedures: Implementation<MyPrescriptionProcedures> = {
  my_prescriptions_status(_params, caller, tables, { clock }) {
    caller.mustBeSignedIn();
    return tables.prescriptions
      .where(({ patientId, status }) => status !== 'DRAFT' && caller.actsFor(patientId))
      .map((prescription) => trackingOf(tables, clock, prescription));
  },

  create_plan_from_prescription({ p_item, p_reminder_times }, caller, tables, world) {
    const { versionId } = tables.prescriptionItems.mustGet(p_item);
    mustOwn(caller, tables, tables.prescriptionVersions.mustGet(versionId).prescriptionId);
    mustBeHours(p_reminder_times);
    startTreatment(world, p_item, p_reminder_times);
    return null;
  },

  prescription_pharmacy_offers({ p_prescription, p_zone }, caller, tables, world) {
    const { patientId } = mustOwn(caller, tables, p_prescription);
    const lines = signedLinesOf(tables, p_prescription);
    const remaining = lines.filter((line) => leftToSell(tables, line) > 0);
    // The record of a child has no address: it is looked for where whoever asks lives.
    const own = tables.patients.find(({ userId }) => userId === caller.mustBeSignedIn());
    const zone = p_zone ?? tables.patients.get(patientId)?.zoneCode ?? own?.zoneCode ?? null;
    const named = ({ medicationName }: PrescriptionItem) => ({ name: medicationName });
    return {
      offers: offersIn(world, zone, remaining),
      bought: lines.filter((line) => !remaining.includes(line)).map(named),
      remaining: remaining.map(named),
      zone,
    };
  },

  create_pharmacy_order(asked, caller, tables, world) {
    const prescription = mustOwn(caller, tables, asked.p_prescription);
    const isOpen = isOpenPrescription(statusOf(tables, world.clock, prescription));
    const lines = signedLinesOf(tables, prescription.id).filter(({ id }) => asked.p_items.includes(id));
    const offer = offerFrom(world, asked.p_org, lines);
    const canDeliver = asked.p_delivery_mode === 'PICKUP' || (asked.p_address ?? '').length >= shortestNote;
    const hasAll =
      offer !== null && asked.p_items.length > 0 && offer.available_count === asked.p_items.length;
    if (!isOpen || !hasAll || !canDeliver) throw new Refusal('FORBIDDEN');
    tables.pharmacyOrders.insert({
      prescriptionId: prescription.id,
      organisationId: asked.p_org,
      requesterUserId: caller.mustBeSignedIn(),
      items: offer.items.map(({ item_id, quantity, unit_price_minor, product_name }) => ({
        itemId: item_id,
        productName: product_name,
        quantity,
        unitPriceMinor: unit_price_minor,
      })),
      status: 'SUBMITTED',
      deliveryMode: asked.p_delivery_mode,
      zoneCode: asked.p_zone,
      address: asked.p_address,
      phone: asked.p_phone,
      totalMinor: sumOf(offer.items),
      currency: offer.currency === 'USD' ? 'USD' : 'CDF',
      note: null,
      createdAt: world.clock.now(),
    });
    notifyManagers(world, asked.p_org, {
      category: 'PHARMACY_ORDER',
      titleKey: 'notifPharmacyOrder',
      payload: { org_id: asked.p_org },
    });
    return null;
  },

  prescription_activity({ p_prescription }, caller, tables, { clock }) {
    mustOwn(caller, tables, p_prescription);
    const lines = signedLinesOf(tables, p_prescription);
    return {
      phases: purchasesOf(tables, clock, lines),
      orders: tables.pharmacyOrders
        .where(({ prescriptionId }) => prescriptionId === p_prescription)
        .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
        .map((order) => ({
          mode: order.deliveryMode,
          pharmacy: tables.organisations.get(order.organisationId)?.legalName ?? '',
          status: order.status,
          items: order.items.flatMap(
            ({ itemId }) => tables.prescriptionItems.get(itemId)?.medicationName ?? [],
          ),
          note: order.note,
        })),
      remaining: lines
        .filter((line) => leftToSell(tables, line) > 0)
        .map(({ medicationName }) => medicationName),
    };
  },
};
