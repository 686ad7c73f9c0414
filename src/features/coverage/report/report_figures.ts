import { planCurrency } from '../../../../contract/coverage/plans';
import type { CoverageReportRow, CoverageShareRow } from '../../../../contract/coverage/report';
import { entriesInOrder } from '../../../core/backend/json_map';
import type { PickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { formatQuantity } from '../../../core/text/numbers';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';
import { serviceCategoryLabel } from '../coverage_words';

const indicators = vocabulary({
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
  avg_decision_days: ['Délai moyen de décision', 'Average decision time'],
  avg_payment_days: ['Délai moyen de paiement', 'Average payment time'],
  complaints_open: ['Réclamations en cours', 'Open complaints'],
  agreements_active: ['Accords actifs', 'Active agreements'],
  d0_30: ['Factures impayées depuis 30 jours au plus', 'Invoices unpaid for up to 30 days'],
  d31_60: ['Factures impayées depuis 31 à 60 jours', 'Invoices unpaid for 31 to 60 days'],
  d61_plus: ['Factures impayées depuis plus de 60 jours', 'Invoices unpaid for more than 60 days'],
});

export const coverageIndicatorLabel = indicators.label;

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

/** In the order of our own list: a database answers the keys in one of its own. A newer one is shown by its key. */
export const indicatorsOf = (
  pickLocalized: PickLocalized,
  report: Partial<CoverageReportRow>,
): [key: string, value: string][] =>
  entriesInOrder({ ...report, ...report.unpaid_aging }, Object.keys(indicators.options))
    .filter(([key]) => !reportHiddenKeys.includes(key))
    .map(([key, value]) => {
      if (value === null || value === undefined) return [key, '—'];
      if (key.endsWith('_minor')) return [key, formatMinorFixed(Number(value), planCurrency)];
      return [key, /^avg_.*_days$/.test(key) ? daysText(pickLocalized, Number(value)) : String(value)];
    });

/** "2,5 jours" */
const daysText = (pickLocalized: PickLocalized, days: number): string =>
  pickLocalized(
    `${formatQuantity('fr', days)}\u00a0${days < 2 ? 'jour' : 'jours'}`,
    `${formatQuantity('en', days)}\u00a0${days === 1 ? 'day' : 'days'}`,
  );

/** Of which total the parts are: an insurer reads what it pays of a care, and the facility what it has billed. */
export const sharedAmount = (share: Partial<CoverageShareRow> | undefined): keyof CoverageReportRow =>
  typeof share?.insurer_minor === 'number' ? 'insurer_share_minor' : 'billed_minor';

/** "Imagerie : 50.00 USD" */
export function shareLine(pickLocalized: PickLocalized, share: Partial<CoverageShareRow>): string {
  const subject = share.provider ?? share.insurer ?? serviceCategoryLabel(pickLocalized, share.category);
  return labelled(
    pickLocalized,
    subject,
    formatMinorFixed(share.insurer_minor ?? share.billed_minor ?? 0, planCurrency),
  );
}
