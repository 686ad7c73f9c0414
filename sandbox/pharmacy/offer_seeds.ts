import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { medicineId } from './medicine_id';
import { seedPrescriptionId } from './prescription_seeds';
import type { PharmacyOrder } from './tables';

/** What somebody sells, by the codes of the registry, for one tablet, capsule or sachet. */
type Prices = Record<string, number>;

const everything: Prices = {
  'PARA-500-CP': 5000,
  'AMOX-500-GEL': 25000,
  'SRO-SACHET': 60000,
  'AMLO-5-CP': 20000,
  'HCTZ-25-CP': 12000,
  'AL-20-120-CP': 45000,
  'METRO-250-CP': 9000,
};

/** Pharmacies beside the one that has an account: one has everything, the others lack something. */
const offerSeeds = {
  full: 'Pharmacie Elombe',
  partial: 'Pharmacie Mwana Nsuka',
  far: 'Pharmacie Kilemfu',
};

export function seedOffers(world: World): void {
  const { tables, clock } = world;
  const createdAt = clock.now({ days: -150 });

  const open = (legalName: string, zoneCode: string, address: string) =>
    tables.organisations.insert({
      id: seedId(`organisation ${legalName}`),
      ownerUserId: null,
      type: 'PHARMACY',
      status: 'VERIFIED',
      rejectionReason: null,
      legalName,
      registrationNumber: null,
      zoneCode,
      address,
      phone: null,
      details: {},
      createdAt,
    });
  open(offerSeeds.full, 'CD-KN-GOM', '14, avenue de la Justice');
  open(offerSeeds.partial, 'CD-KN-LIM', '7e rue, résidentiel');

  const sell = (legalName: string, prices: Prices, currency: 'CDF' | 'USD' = 'CDF') => {
    for (const [code, unitPriceMinor] of Object.entries(prices)) {
      const product = tables.medicineProducts.get(medicineId(code));
      if (!product) throw new Error(`There is no medicine ${code}`);
      const { dci, strength, form, presentation } = product;
      tables.pharmacyProducts.insert({
        id: seedId(`product ${code} of ${legalName}`),
        organisationId: seedId(`organisation ${legalName}`),
        catalogId: product.id,
        name: [product.brandName ?? dci, strength].join(' '),
        dci,
        strength,
        form,
        presentation,
        unitPriceMinor,
        currency,
        declaredQuantity: null,
        availability: 'AVAILABLE',
        location: null,
        active: true,
      });
    }
  };
  sell(offerSeeds.full, everything);
  sell(offerSeeds.partial, { 'PARA-500-CP': 4500, 'AMOX-500-GEL': 22000 });
  sell(offerSeeds.far, { 'PARA-500-CP': 3, 'AMLO-5-CP': 8 }, 'USD');

  // One line was bought, one is on its way, one was refused.
  const prescriptionId = seedPrescriptionId('PATIENT stomach');
  const lines = tables.prescriptionItems.where(
    ({ versionId }) => versionId === seedId(`version of ${prescriptionId}`),
  );
  const [bought, ordered, refused] = lines.map(({ id }) => id);
  tables.prescriptions.update(prescriptionId, { status: 'PARTIALLY_DISPENSED' });
  tables.dispensations.insert({
    id: seedId(`sale of ${bought}`),
    itemId: bought ?? '',
    organisationId: seedId(`organisation ${offerSeeds.full}`),
    userId: seedUserId('PHARMACY'),
    lotId: null,
    quantity: lines[0]?.quantity ?? 0,
    at: clock.now({ days: -11 }),
  });
  const order = (
    legalName: string,
    itemId: string | undefined,
    details: Pick<PharmacyOrder, 'status' | 'deliveryMode' | 'address' | 'note' | 'totalMinor'>,
  ) =>
    tables.pharmacyOrders.insert({
      ...details,
      id: seedId(`order of ${itemId}`),
      prescriptionId,
      organisationId: seedId(`organisation ${legalName}`),
      requesterUserId: seedUserId('PATIENT'),
      items: lines
        .filter(({ id }) => id === itemId)
        .map(({ id, quantity }) => ({ itemId: id, quantity, unitPriceMinor: null })),
      zoneCode: 'CD-KN-GOM',
      phone: null,
      currency: 'CDF',
      createdAt: clock.now({ hours: -3 }),
    });
  order(offerSeeds.full, ordered, {
    status: 'OUT_FOR_DELIVERY',
    deliveryMode: 'DELIVERY',
    address: '12, avenue Colonel-Lukusa',
    note: 'Livraison avant 18 h.',
    totalMinor: 378000,
  });
  order(offerSeeds.partial, refused, {
    status: 'REJECTED',
    deliveryMode: 'PICKUP',
    address: null,
    note: 'Rupture de stock jusqu’à lundi.',
    totalMinor: null,
  });
}
