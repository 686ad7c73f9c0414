import IcOutlineSchedule from '~icons/ic/outline-schedule';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import type { DoseStatus } from '../../../contract/workspace/nursing';
import { serverNow } from '../../core/state/server_clock';
import { vocabulary } from '../../core/text/vocabulary';
import type { Wording } from '../../core/text/wording';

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

/** Whoever takes a dose a little early takes it in time. */
const earliest = 30 * 60_000;

/** Whether the hour of a dose has come, or is past. */
export const isDue = ({ scheduled_at }: { scheduled_at: string }, now = serverNow().getTime()): boolean =>
  Date.parse(scheduled_at) <= now + earliest;

/** Before she buys or takes a medicine against which her allergies speak. */
export const allergyWarning = (allergies: string): Wording => [
  `Allergie notée : ${allergies}. Demandez à votre médecin ou au pharmacien avant toute prise.`,
  `Recorded allergy: ${allergies}. Ask your doctor or pharmacist before any dose.`,
];
