import { seedUserId } from '../account/seeds';
import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { medicineId } from './medicine_id';
import { prescribe } from './prescriptions';
import type { PharmacyOrder, PharmacyProduct } from './tables';

const pharmacyId = seedId('organisation PHARMACY');
/** Serves at the pharmacy's second counter, and may not change what it sells. */
const seedAssistantId = seedId('user pharmacy assistant Odile');

const seedAssistant = (world: World) =>
  openProfessional(world, {
    id: seedAssistantId,
    kind: 'NURSE',
    names: ['Mbuyamba', 'Kiese', 'Odile'],
    phone: '+243820000061',
    daysAgo: 200,
    licenseNumber: 'ONI-22410',
    worksAt: [{ organisationId: pharmacyId, functionTitle: 'Assistante en pharmacie' }],
  });

type Lot = [lotNumber: string, expiresInDays: number, quantity: number];

/** By the product's code in the registry: `seedShopProductId('PARA-500-CP')`. */
export const seedShopProductId = (code: string): string => seedId(`shop product ${code}`);

function seedStock({ tables, clock }: World): void {
  const add = (
    name: string,
    product: Omit<PharmacyProduct, 'id' | 'organisationId' | 'active'>,
    lots: Lot[],
  ) => {
    const productId = seedShopProductId(name);
    tables.pharmacyProducts.insert({ ...product, id: productId, organisationId: pharmacyId, active: true });
    for (const [lotNumber, days, quantity] of lots) {
      const expiresOn = clock.today({ days });
      tables.inventoryLots.insert({
        id: seedId(`lot ${lotNumber}`),
        productId,
        lotNumber,
        expiresOn,
        quantity,
      });
    }
  };
  const sell = (
    code: string,
    unitPriceMinor: number,
    declaredQuantity: number,
    location: string | null,
    lots: Lot[],
    availability: PharmacyProduct['availability'] = 'AVAILABLE',
  ) => {
    const { id: catalogId, brandName, dci, ...catalog } = tables.medicineProducts.mustGet(medicineId(code));
    const { strength, form, presentation } = catalog;
    const name = brandName ?? dci ?? code;
    const price = { unitPriceMinor, currency: 'CDF', declaredQuantity, availability, location } as const;
    add(code, { catalogId, name, dci, strength, form, presentation, ...price }, lots);
  };

  sell('PARA-500-CP', 10_000, 600, 'Rayon A, étagère 2', [
    ['DOL-2311', -35, 120],
    ['DOL-2402', 0, 40],
    ['DOL-2407', 210, 0],
    ['DOL-2409', 420, 500],
  ]);
  sell('PARA-500-GEN', 5_000, 1000, 'Rayon A, étagère 2', [['PGE-118', 600, 1000]]);
  sell('AMOX-500-GEL', 35_000, 21, 'Rayon B', [['AMX-77', 150, 21]]);
  sell('SRO-SACHET', 80_000, 50, null, []);
  sell('AMLO-5-CP', 45_000, 300, 'Rayon C', [
    ['AML-09', 25, 60],
    ['AML-12', 330, 240],
  ]);
  sell('HCTZ-25-CP', 22_550, 0, 'Rayon C', [['HCT-03', -3, 90]], 'TEMP_UNAVAILABLE');
  sell('AL-20-120-CP', 62_500, 48, 'Armoire fermée', [['MAL-51', 90, 48]]);
  sell('MORPH-10-CP', 150_000, 0, 'Coffre', [], 'UNAVAILABLE');
  add(
    'zinc ointment',
    {
      catalogId: null,
      name: 'Pommade à l’oxyde de zinc',
      dci: 'Pommade à l’oxyde de zinc',
      strength: null,
      form: 'Pommade',
      presentation: 'Pot de 30 g, préparé ici',
      unitPriceMinor: 750_000,
      currency: 'CDF',
      declaredQuantity: 6,
      availability: 'AVAILABLE',
      location: 'Préparatoire',
    },
    [],
  );
}

/** One order in each state, for somebody whose pages nobody looks at. */
function seedOrders(world: World): void {
  const { tables, clock } = world;
  const order = (
    name: string,
    hoursAgo: number,
    changes: Partial<PharmacyOrder> & Pick<PharmacyOrder, 'status'>,
  ) => {
    const createdAt = clock.now({ hours: -hoursAgo });
    const catalogId = medicineId('IBU-400-CP');
    const { id: versionId, prescriptionId } = prescribe(world, {
      id: seedId(`prescription ordered ${name}`),
      patientId: seedId('patient Astrid'),
      prescriberUserId: seedUserId('MIDWIFE'),
      validDays: 30,
      createdAt,
      lines: [
        {
          catalogId,
          offCatalogReason: null,
          medicationName: 'Ibuprofène (Ibupolo)',
          strength: '400 mg',
          form: 'Comprimé',
          doseText: '1 comprimé',
          frequencyText: '2 fois par jour (08:00, 20:00)',
          timesPerDay: 2,
          doseTimes: ['08:00', '20:00'],
          durationDays: 5,
          quantity: 10,
          quantityUnit: 'comprimés',
        },
      ],
    });
    const items = tables.prescriptionItems
      .where((item) => item.versionId === versionId)
      .map(({ id, quantity }) => ({ itemId: id, quantity, unitPriceMinor: 15_000 }));
    tables.pharmacyOrders.insert({
      id: seedId(`order ${name}`),
      prescriptionId,
      organisationId: pharmacyId,
      requesterUserId: seedUserId('MIDWIFE'),
      items,
      deliveryMode: 'PICKUP',
      zoneCode: null,
      address: null,
      phone: null,
      totalMinor: 150_000,
      currency: 'CDF',
      note: null,
      createdAt,
      ...changes,
    });
    if (changes.status !== 'COMPLETED') return;
    const sale = { organisationId: pharmacyId, userId: seedUserId('PHARMACY'), lotId: null, at: createdAt };
    for (const { itemId, quantity } of items) tables.dispensations.insert({ ...sale, itemId, quantity });
    tables.prescriptions.update(prescriptionId, { status: 'DISPENSED' });
  };
  const delivery = {
    deliveryMode: 'DELIVERY',
    zoneCode: 'CD-KN-GOM',
    address: '5, avenue de la Justice',
    phone: '+243990000044',
  } as const;
  order('new', 1, { status: 'SUBMITTED', ...delivery });
  order('accepted', 5, { status: 'ACCEPTED', note: 'Prête à 15 h' });
  order('ready', 8, { status: 'READY', ...delivery });
  order('on its way', 9, { status: 'OUT_FOR_DELIVERY', ...delivery });
  order('handed over', 50, { status: 'COMPLETED' });
  order('declined', 75, { status: 'REJECTED', note: 'Rupture de stock' });
  order('cancelled', 99, { status: 'CANCELLED' });
}

/** What the seeded pharmacy sells, who serves there with its owner, and what was ordered. */
export function seedPharmacy(world: World): void {
  seedAssistant(world);
  seedStock(world);
  seedOrders(world);
}
