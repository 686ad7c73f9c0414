import type { PharmacyOrder } from '../pharmacy/tables';
import { forPatient, type Indicator } from './indicator';

const orders =
  (statuses: PharmacyOrder['status'][]): Indicator['items'] =>
  ({ tables }, organisationId) =>
    tables.pharmacyOrders
      .where((order) => order.organisationId === organisationId && statuses.includes(order.status))
      .map(({ createdAt, prescriptionId }) =>
        forPatient(tables, tables.prescriptions.mustGet(prescriptionId).patientId, createdAt),
      );

const dispensed: Indicator['items'] = ({ tables }, organisationId) =>
  tables.dispensations
    .where((sale) => sale.organisationId === organisationId)
    // What was taken from two lots is one medicine.
    .filter(
      ({ itemId, at }, index, sales) =>
        sales.findIndex((sale) => sale.itemId === itemId && sale.at === at) === index,
    )
    .map(({ itemId, at }) => {
      const item = tables.prescriptionItems.mustGet(itemId);
      const { prescriptionId } = tables.prescriptionVersions.mustGet(item.versionId);
      return {
        at,
        label: item.medicationName,
        patientId: tables.prescriptions.mustGet(prescriptionId).patientId,
      };
    });

export const pharmacyFigures: Indicator[] = [
  {
    code: 'ph_submitted',
    label: ['Commandes à traiter', 'Orders to answer'],
    kind: 'action',
    scope: 'now',
    definition: 'Commandes reçues, ni acceptées ni refusées.',
    items: orders(['SUBMITTED']),
  },
  {
    code: 'ph_expired_lots',
    label: ['Lots périmés en stock', 'Expired lots in stock'],
    kind: 'late',
    scope: 'now',
    definition: 'Lots dont la date de péremption est passée et dont il reste une quantité.',
    items: ({ tables, clock }, organisationId) =>
      tables.inventoryLots.all().flatMap(({ productId, lotNumber, expiresOn, quantity }) => {
        const product = tables.pharmacyProducts.get(productId);
        const isExpired = quantity > 0 && expiresOn < clock.today();
        return product?.organisationId === organisationId && isExpired
          ? [{ at: expiresOn, label: product.name, detail: lotNumber }]
          : [];
      }),
  },
  {
    code: 'ph_completed',
    label: ['Commandes remises', 'Orders handed over'],
    kind: 'done',
    scope: 'period',
    definition: 'Commandes remises au patient, au jour de la commande.',
    items: orders(['COMPLETED']),
  },
  {
    code: 'ph_dispensed',
    label: ['Médicaments délivrés', 'Medicines dispensed'],
    kind: 'done',
    scope: 'period',
    definition: "Lignes d'ordonnance délivrées, en tout ou en partie.",
    items: dispensed,
  },
  {
    code: 'ph_unique',
    label: ['Patients uniques servis', 'Unique patients served'],
    kind: 'done',
    scope: 'period',
    definition: 'Patients des médicaments délivrés ; chacun compte une fois.',
    countsPatients: true,
    items: dispensed,
  },
  {
    code: 'ph_preparing',
    label: ['Commandes en préparation', 'Orders in preparation'],
    kind: 'in_progress',
    scope: 'now',
    definition: 'Commandes acceptées et pas encore prêtes.',
    items: orders(['ACCEPTED']),
  },
  {
    code: 'ph_ready',
    label: ['Commandes à retirer ou en livraison', 'Orders to collect or on their way'],
    kind: 'pending',
    scope: 'now',
    definition: "Commandes prêtes ou en route, que le patient n'a pas encore reçues.",
    items: orders(['READY', 'OUT_FOR_DELIVERY']),
  },
  {
    code: 'ph_cancelled',
    label: ['Commandes refusées ou annulées', 'Orders declined or cancelled'],
    kind: 'cancelled',
    scope: 'period',
    definition: 'Commandes refusées ou annulées, au jour de la commande.',
    items: orders(['REJECTED', 'CANCELLED']),
  },
];
