import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineMedication from '~icons/ic/outline-medication';
import IcOutlinePieChart from '~icons/ic/outline-pie-chart';
import IcOutlineShoppingBag from '~icons/ic/outline-shopping-bag';
import IcRoundTaskAlt from '~icons/ic/round-task-alt';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { type Wording, wordingText } from '../../../core/text/wording';
import { frequencyIn } from '../frequency';
import { isValid, type MyPrescriptionEntry, type PrescriptionLine } from './my_prescriptions';

/** What has become of a prescription, as a filter over all of them. */
export const stageFilters = {
  all: ['Toutes', 'All'],
  to_buy: ['À acheter', 'To buy'],
  partially_bought: ['Achetées en partie', 'Partly bought'],
  in_treatment: ['Traitement en cours', 'Treatment in progress'],
  completed: ['Traitement terminé', 'Treatment completed'],
} satisfies Record<string, Wording>;

export type StageFilter = keyof typeof stageFilters;

/** The same on a single one, which has no mark for any other stage. */
export const stageMarks = vocabulary(
  {
    to_buy: ['À acheter', 'To buy', 'teal', IcOutlineShoppingBag],
    partially_bought: ['Achetée en partie', 'Partly bought', 'orange', IcOutlinePieChart],
    in_treatment: ['Traitement en cours', 'Treatment in progress', 'blue', IcOutlineMedication],
    completed: ['Traitement terminé', 'Treatment completed', 'green', IcRoundTaskAlt],
  },
  ['', '', 'grey', IcOutlineDescription],
);

export function stageLabel(pickLocalized: PickLocalized, stage: string, percent: number): string {
  const label = stageMarks.label(pickLocalized, stage);
  return stage === 'partially_bought'
    ? `${label} ${pickLocalized(`(${percent}\u00a0%)`, `(${percent}%)`)}`
    : label;
}

/** A signed one is valid until its day, and then expired. */
const statuses = vocabulary(
  {
    REVOKED: ['Annulée par le médecin', 'Cancelled by the doctor'],
    DISPENSED: ['Délivrée', 'Dispensed'],
    PARTIALLY_DISPENSED: ['Délivrée en partie', 'Partially dispensed'],
    EXPIRED: ['Expirée', 'Expired'],
  },
  'EXPIRED',
);

/** What has become of it, or until when a pharmacy takes it. */
export const standingOf = (
  pickLocalized: PickLocalized,
  format: Format,
  entry: MyPrescriptionEntry,
): string =>
  statuses.has(entry.status) || !isValid(entry)
    ? statuses.label(pickLocalized, entry.status)
    : pickLocalized("Valable jusqu'au ", 'Valid until ') + format.date(entry.version.valid_until);

/** How much of a medicine is taken, how often and for how long, and how the treatment stands. */
export function howToTake(pickLocalized: PickLocalized, line: PrescriptionLine): string {
  const { dose_text, frequency_text, duration_days: days, tracked } = line;
  return [
    [dose_text, wordingText(pickLocalized, frequencyIn(frequency_text ?? ''))].filter(Boolean).join(', '),
    days != null && pickLocalized(`${Math.trunc(days)} jours`, `${Math.trunc(days)} days`),
    tracked?.treatment === 'ACTIVE' && pickLocalized('Traitement en cours', 'Treatment in progress'),
    tracked?.treatment === 'COMPLETED' && pickLocalized('Traitement terminé', 'Treatment completed'),
  ]
    .filter(Boolean)
    .join(' · ');
}
