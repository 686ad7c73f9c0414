import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

const patientPage = lazyPage(async () => (await import('./patient_page')).PatientPage);

export const patientPageRoutes: Route[] = [
  comingLater('/pro/patients', 'Mes patients', 'My patients', '/pro'),
  route(
    '/pro/patients/:id',
    ({ params, query }) => patientPage({ patientId: params.id, label: query.get('label') ?? '' }),
    '/pro/patients',
  ),
];
