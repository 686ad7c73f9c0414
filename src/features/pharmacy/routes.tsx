import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const myMedicines = lazyPage(async () => (await import('./medicines/my_medicines_screen')).MyMedicinesScreen);
const prescriptionEditor = lazyPage(
  async () => (await import('./prescribing/prescription_editor_page')).PrescriptionEditorPage,
);

const pharmacyDesk = lazyPage(async () => (await import('./counter/pharmacy_desk_page')).PharmacyDeskPage);

const pharmacyOrders = lazyPage(
  async () => (await import('./orders/pharmacy_orders_inbox_page')).PharmacyOrdersInboxPage,
);
const pharmacyShop = lazyPage(async () => (await import('./shop/pharmacy_shop_page')).PharmacyShopPage);

const myPrescriptions = lazyPage(
  async () => (await import('./prescriptions/my_prescriptions_page')).MyPrescriptionsPage,
);

export const pharmacyRoutes: Route[] = [
  route('/medications', () => myMedicines({})),
  route('/prescriptions', () => myPrescriptions({})),
  route('/pro/pharmacy/:org', ({ params }) => pharmacyDesk({ organisationId: params.org }), '/pro'),
  route(
    '/pro/pharmacy/:org/orders',
    ({ params }) => pharmacyOrders({ organisationId: params.org }),
    '/pro/pharmacy/:org',
  ),
  route(
    '/pro/pharmacy/:org/shop',
    ({ params }) => pharmacyShop({ organisationId: params.org }),
    '/pro/pharmacy/:org',
  ),
  route(
    '/pro/patients/:id/prescribe',
    ({ params, query }) => prescriptionEditor({ patientId: params.id, requestId: query.get('request') }),
    '/pro/patients/:id',
  ),
];
