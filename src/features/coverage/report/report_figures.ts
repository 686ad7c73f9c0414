import type { CoverageReportRow, CoverageShareRow } from '../../../../contract/coverage/report';
import type { PickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';
import { serviceCategoryLabel } from '../coverage_words';

export const { label: coverageIndicatorLabel } = vocabulary({
  verifications: ['Vérifications de couverture', 'Coverage checks'],
  verified_patients: ['Patients vérifiés (uniques)', 'Patients checked (unique)'],
  members_active: ['Bénéficiaires actifs', 'Active members'],
  enrollments_new: ['Nouvelles adhésions', 'New enrolments'],
  enrollments_refused: ['Adhésions refusées', 'Refused enrolments'],
  expiring_30_days: ['Contrats expirant sous 30 jours', 'Contracts expiring within 30 days'],
  preauth_received: ['Demandes de préautorisation', 'Prior authorisation requests'],
  preauth_pending: ['Préautorisations en attente', 'Pending prior authorisations'],
  preauth_approved: ['Préautorisations accordées', 'Prior authorisations granted'],
  invoices_received: ['Factures reçues', 'Invoices received'],
  invoices_submitted: ['Factures transmises', 'Invoices submitted'],
  invoices_contested: ['Factures contestées', 'Contested invoices'],
  billed_minor: ['Montant facturé', 'Billed'],
  recognized_minor: ['Montant reconnu', 'Recognised'],
  insurer_share_minor: ["Part de l'organisme", 'Insurer share'],
  paid_minor: ['Montant payé', 'Paid'],
  owed_to_providers_minor: ['Restant dû aux établissements', 'Owed to facilities'],
  owed_minor: ['Restant dû', 'Owed'],
  avg_decision_days: ['Délai moyen de décision (j)', 'Average decision time (d)'],
  avg_payment_days: ['Délai moyen de paiement (j)', 'Average payment time (d)'],
  complaints_open: ['Réclamations en cours', 'Open complaints'],
  agreements_active: ['Accords actifs', 'Active agreements'],
  unpaid_aging: ['Ancienneté des impayés (0-30 / 31-60 / 61+ j)', 'Unpaid ageing (0-30 / 31-60 / 61+ d)'],
});

/** What is no indicator. */
const reportHiddenKeys: readonly string[] = [
  'role',
  'period',
  'generated_at',
  'by_provider',
  'by_category',
  'by_insurer',
  'unpaid_aging',
] satisfies (keyof CoverageReportRow)[];

/** In the order in which they were received; a newer one than this list knows is shown by its key. */
export function indicatorsOf(report: Partial<CoverageReportRow>): [key: string, value: string][] {
  const figures = Object.entries(report)
    .filter(([key]) => !reportHiddenKeys.includes(key))
    .map(([key, value]): [string, string] => {
      if (value == null) return [key, '—'];
      return [key, key.endsWith('_minor') ? formatMinorFixed(Number(value)) : String(value)];
    });
  const { unpaid_aging: unpaid } = report;
  return unpaid
    ? [...figures, ['unpaid_aging', `${unpaid.d0_30} / ${unpaid.d31_60} / ${unpaid.d61_plus}`]]
    : figures;
}

/** "Imagerie : 50.00" */
export function shareLine(pickLocalized: PickLocalized, share: Partial<CoverageShareRow>): string {
  const subject = share.provider ?? share.insurer ?? serviceCategoryLabel(pickLocalized, share.category);
  return labelled(pickLocalized, subject, formatMinorFixed(share.insurer_minor ?? share.billed_minor));
}
