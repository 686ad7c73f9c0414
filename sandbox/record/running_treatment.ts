import type { Row } from '../tables';

/** Whether the treatment goes on, also when the patient has told that she interrupts it. */
export const isTakenNow = ({ status }: Row<'medicationPlans'>): boolean =>
  status === 'ACTIVE' || status === 'INTERRUPTION_REPORTED';
