import { WaitingNotes } from '../../features/workspace/nursing/waiting_notes';
import { WaitingPatients } from './waiting_patients';

/** What can't wait, for those who treat people; a file of its own, since most have nothing of it. */
export const WaitingWork = ({ kind }: { kind: string }) => (
  <>
    {kind === 'DOCTOR' && <WaitingPatients />}
    <WaitingNotes />
  </>
);
