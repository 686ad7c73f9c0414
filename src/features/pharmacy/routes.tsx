import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const prescriptionEditor = lazyPage(
  async () => (await import('./prescribing/prescription_editor_page')).PrescriptionEditorPage,
);

export const pharmacyRoutes: Route[] = [
  comingLater('/medications', 'Suivi de cure', 'Treatment follow-up'),
  comingLater('/prescriptions', 'Ordonnances', 'Prescriptions'),
  comingLater('/pro/pharmacy/:org', 'Pharmacie', 'Pharmacy', '/pro'),
  route(
    '/pro/patients/:id/prescribe',
    ({ params, query }) =>
      prescriptionEditor({ patientId: params.id, patientLabel: query.get('label') ?? '' }),
    '/pro/patients/:id',
  ),
];
