import { linkedName } from '../../core/account/patient_location';
import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const myPatients = lazyPage(async () => (await import('./my_patients_page')).MyPatientsPage);
const patient = lazyPage(async () => (await import('./pro_patient_screen')).ProPatientScreen);

export const patientPageRoutes: Route[] = [
  route('/pro/patients', () => myPatients({}), '/pro'),
  route(
    '/pro/patients/:id',
    ({ params, query }) => patient({ patientId: params.id, label: linkedName(query, params.id) }),
    '/pro/patients',
  ),
];
