import type { CounterProcedures, CounterTables, OpenedPrescription } from '../../contract/pharmacy/counter';
import type { Caller } from '../engine/caller';
import type { Implementation, Views } from '../engine/implementation';
import { plainCode } from '../engine/paper_code';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { closeFetchedOrders } from './orders';
import { leftToSell, mustServe, recordSale } from './sales';
import { lotsOf, takeFromLot } from './stock';
import type { InventoryLot, PrescriptionItem, PrescriptionVersion } from './tables';

function findVersion({ prescriptionVersions }: Tables, typed: string): PrescriptionVersion | undefined {
  const code = plainCode(typed);
  return prescriptionVersions.find(({ qrToken }) => qrToken !== null && plainCode(qrToken) === code);
}

/** A prescription that is sold already can still be opened: it says so of every line. */
function statusOf({ tables, clock }: World, version: PrescriptionVersion | undefined): string {
  if (!version) return 'NOT_FOUND';
  if (tables.prescriptions.get(version.prescriptionId)?.status === 'REVOKED') return 'REVOKED';
  if (version.validUntil < clock.today()) return 'EXPIRED';
  return version.isTestSignature ? 'VALID_TEST_SIGNATURE' : 'VALID';
}

const soldIn = ({ p_lines }: { p_lines: { item_id: string }[] }): string[] =>
  p_lines.map(({ item_id }) => item_id);

const isDispensable = (status: string): boolean => status.startsWith('VALID');

const itemsOf = ({ prescriptionItems }: Tables, { id }: PrescriptionVersion): PrescriptionItem[] =>
  prescriptionItems
    .where(({ versionId }) => versionId === id)
    .sort((one, other) => one.lineNo - other.lineNo);

interface Asked {
  p_token: string;
  p_org: string;
}

/** The prescription that is being sold, with its lines by their ids. */
function mustBeSellable({ p_token, p_org }: Asked, caller: Caller, tables: Tables, world: World) {
  const userId = mustServe(caller, tables, p_org);
  const version = findVersion(tables, p_token);
  if (!version || !isDispensable(statusOf(world, version))) throw new Refusal('FORBIDDEN');
  const items = new Map(itemsOf(tables, version).map((item) => [item.id, item]));
  const mustFind = (id: string): PrescriptionItem => {
    const item = items.get(id);
    if (!item) throw new Refusal('FORBIDDEN');
    return item;
  };
  return { versionId: version.id, seller: { organisationId: p_org, userId }, mustFind };
}

export const counterProcedures: Implementation<CounterProcedures> = {
  pharmacy_open_prescription({ p_token, p_org }, caller, tables, world): OpenedPrescription {
    mustServe(caller, tables, p_org);
    const version = findVersion(tables, p_token);
    const status = statusOf(world, version);
    if (!version || !isDispensable(status)) {
      return { dispensable: false, status, patient_name: null, patient_birth_year: null, items: null };
    }
    const patient = tables.patients.get(tables.prescriptions.mustGet(version.prescriptionId).patientId);
    return {
      dispensable: true,
      status,
      patient_name: patient?.fullName ?? null,
      patient_birth_year: patient ? Number(patient.dateOfBirth.slice(0, 4)) : null,
      items: itemsOf(tables, version).map((item) => ({
        item_id: item.id,
        medication_name: item.medicationName,
        strength: item.strength,
        form: item.form,
        dose_text: [item.doseText, item.frequencyText].filter(Boolean).join(', '),
        remaining: leftToSell(tables, item),
      })),
    };
  },

  dispense_prescription(asked, caller, tables, world) {
    const { versionId, seller, mustFind } = mustBeSellable(asked, caller, tables, world);
    for (const { item_id, product_id, lot_id, quantity } of asked.p_lines) {
      const item = mustFind(item_id);
      const lot = tables.inventoryLots.mustGet(lot_id);
      const product = tables.pharmacyProducts.mustGet(product_id);
      caller.must(lot.productId === product.id && product.organisationId === asked.p_org);
      if (!(quantity > 0) || quantity > leftToSell(tables, item)) throw new Refusal('MORE_THAN_PRESCRIBED');
      if (!product.active || quantity > lot.quantity || lot.expiresOn < world.clock.today()) {
        throw new Refusal('INSUFFICIENT_STOCK');
      }
      takeFromLot(tables, lot, quantity);
      recordSale(world, seller, versionId, [{ itemId: item.id, lotId: lot.id, quantity }]);
    }
    closeFetchedOrders(tables, asked.p_org, soldIn(asked));
    return null;
  },

  confirm_prescription_sale(asked, caller, tables, world) {
    const { versionId, seller, mustFind } = mustBeSellable(asked, caller, tables, world);
    const lines = [...new Set(soldIn(asked))].map((item_id) => {
      const quantity = leftToSell(tables, mustFind(item_id));
      // Another counter was quicker: this one mustn't hand it out as well.
      if (quantity === 0) throw new Refusal('MORE_THAN_PRESCRIBED');
      return { itemId: item_id, quantity };
    });
    recordSale(world, seller, versionId, lines);
    closeFetchedOrders(tables, asked.p_org, soldIn(asked));
    return null;
  },
};

/** First the lot that expires first, but none that does so soon, perhaps while the patient still takes it. */
function inOrderOfSale(lots: readonly InventoryLot[], soon: string): InventoryLot[] {
  const byDay = lots.toSorted((one, other) => one.expiresOn.localeCompare(other.expiresOn));
  return [
    ...byDay.filter(({ expiresOn }) => expiresOn > soon),
    ...byDay.filter(({ expiresOn }) => expiresOn <= soon).reverse(),
  ];
}

export const counterViews: Views<CounterTables> = {
  pharmacy_products: (caller, tables, { clock }) =>
    tables.pharmacyProducts
      .where(({ organisationId }) => caller.worksAt(organisationId))
      .map((product) => ({
        product,
        lots: inOrderOfSale(lotsOf(tables, product), clock.today({ days: 30 })),
      }))
      .sort(({ lots: [one] }, { lots: [other] }) =>
        (one?.expiresOn ?? '').localeCompare(other?.expiresOn ?? ''),
      )
      .map(({ product, lots }) => ({
        id: product.id,
        org_id: product.organisationId,
        name: product.name,
        dci: product.dci,
        strength: product.strength,
        form: product.form,
        active: product.active,
        inventory_lots: () =>
          lots.map(({ id, lotNumber, expiresOn, quantity }) => ({
            id,
            lot_number: lotNumber,
            expires_on: expiresOn,
            quantity,
          })),
      })),
};
