import type { EmployeeStatus } from '../../../../contract/coverage/employers';
import type { MembershipStatus } from '../../../../contract/coverage/memberships';
import { vocabulary } from '../../../core/text/vocabulary';

export const { label: programmeStatusLabel } = vocabulary({ ACTIVE: ['En cours', 'Running'] });

export const { label: employeeStatusLabel } = vocabulary<EmployeeStatus>({
  ACTIVE: ['En poste', 'Employed'],
  LEFT: ["A quitté l'entreprise", 'Has left'],
});

/** Stands behind "couverture". */
export const { label: employeeCoverageLabel } = vocabulary<MembershipStatus>({
  PENDING_PATIENT_CONSENT: ['en attente de son accord', 'awaiting consent'],
  PENDING_ACTIVATION: ["en attente d'activation", 'awaiting activation'],
  ACTIVE: ['active', 'active'],
  SUSPENDED: ['suspendue', 'suspended'],
  DECLINED: ['refusée', 'declined'],
  CANCELLED: ['annulée', 'cancelled'],
  EXPIRED: ['expirée', 'expired'],
});
