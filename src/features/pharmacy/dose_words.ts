import IcOutlineSchedule from '~icons/ic/outline-schedule';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import type { DoseStatus } from '../../../contract/workspace/nursing';
import { vocabulary } from '../../core/text/vocabulary';

/** What has become of a planned dose, for the patient and for those who give it to her. */
export const doseStatuses = vocabulary<DoseStatus>(
  {
    SCHEDULED: ['Prévue', 'Scheduled', 'blue', IcOutlineSchedule],
    TAKEN: ['Prise', 'Taken', 'teal', IcRoundCheckCircle],
    TAKEN_LATE: ['Prise en retard', 'Taken late', 'orange', IcRoundCheckCircle],
    SKIPPED: ['Non prise', 'Not taken', 'red', IcRoundCancel],
    MISSED: ['Oubliée', 'Missed', 'red', IcRoundErrorOutline],
  },
  'SCHEDULED',
);

/** Whether it can still be recorded. */
export const isOpenDose = (status: string): boolean => status === 'SCHEDULED' || status === 'MISSED';
