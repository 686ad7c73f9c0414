import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import type { Tables } from '../tables';

const waitingAdditions = ({ medicineAdditions, profiles }: Tables) =>
  medicineAdditions
    .where(({ status }) => status === 'REQUESTED')
    .map(({ id, product, requesterUserId }) => ({
      id,
      label: `${product.brand_name || product.dci} (${profiles.get(requesterUserId)?.fullName})`,
    }));

function settleAddition(world: World, id: string, status: 'ACCEPTED' | 'REJECTED') {
  const addition = world.tables.medicineAdditions.update(id, { status });
  world.notify(addition.requesterUserId, {
    category: 'PHARMACY_REGISTRY',
    titleKey: status === 'ACCEPTED' ? 'notifMedicineRequestAccepted' : 'notifMedicineRequestRejected',
  });
  return addition;
}

/** What comes from outside: products into the registry, and boxes into the pharmacies. */
export const supplyDecisions: Record<string, Decision> = {
  accept_medicine: {
    title: 'Add a medicine that was asked for to the registry',
    subjects: waitingAdditions,
    decide(id, world) {
      const { product } = settleAddition(world, id, 'ACCEPTED');
      const said = (field: keyof typeof product) => product[field]?.trim() || null;
      const dci = said('dci');
      const { medicineProducts } = world.tables;
      const alike = dci === null ? undefined : medicineProducts.find((each) => each.dci === dci);
      medicineProducts.insert({
        code: `AJOUT-${id.slice(0, 8).toUpperCase()}`,
        brandName: said('brand_name'),
        dci,
        strength: said('strength'),
        form: said('form'),
        route: alike?.route ?? null,
        presentation: said('presentation'),
        kind: 'MEDICINE',
        rdcStatus: said('rdc_amm_number') ? 'AMM_LISTED' : 'UNVERIFIED',
        rdcAmmNumber: said('rdc_amm_number'),
        rdcAmmRegisteredOn: null,
        rdcAmmExpiresOn: null,
        therapeuticClass: alike?.therapeuticClass ?? null,
        essentialSection: alike?.essentialSection ?? null,
        manufacturer: said('manufacturer'),
      });
    },
  },
  reject_medicine: {
    title: 'Refuse a medicine that was asked for',
    subjects: waitingAdditions,
    decide: (id, world) => void settleAddition(world, id, 'REJECTED'),
  },
  deliver_lot: {
    title: 'Deliver a lot to a pharmacy',
    subjects: ({ pharmacyProducts, organisations }) =>
      pharmacyProducts
        .where(({ active }) => active)
        .map(({ id, name, strength, organisationId }) => ({
          id,
          label: `${organisations.get(organisationId)?.legalName}: ${[name, strength].filter(Boolean).join(' ')}`,
        })),
    fields: { lot: 'Number of the lot', quantity: 'Quantity', expires: 'Expires on, such as 2028-01-31' },
    decide(productId, { tables, clock }, { lot = '', quantity = '', expires = '' }) {
      const count = Number(quantity || 100);
      const expiresOn = expires.trim() || clock.today({ days: 365 });
      if (!(count > 0) || Number.isNaN(Date.parse(expiresOn))) throw new Refusal('FIELDS_MISSING');
      const lotNumber = lot.trim() || `L${clock.today().replaceAll('-', '')}`;
      tables.inventoryLots.insert({ productId, lotNumber, expiresOn, quantity: count });
    },
  },
};
