import { lazyPage } from '../../core/navigation/lazy_page';
import { WaitingNotes } from '../../features/workspace/nursing/waiting_notes';
import { WaitingPatients } from './waiting_patients';

const patientCareView = lazyPage(
  async () => (await import('../../features/workspace/nursing/patient_care_view')).PatientCareView,
);
const pregnancyRecord = lazyPage(
  async () => (await import('../../features/maternity/pregnancy/pregnancy_record_page')).PregnancyRecordPage,
);

/** What can't wait, for those who treat people; a file of its own, since most have nothing of it. */
export const WaitingWork = ({ kind }: { kind: string }) => (
  <>
    {kind === 'DOCTOR' && <WaitingPatients />}
    <WaitingNotes kind="bedside" view={patientCareView} />
    <WaitingNotes kind="pregnancy" view={pregnancyRecord} />
  </>
);
