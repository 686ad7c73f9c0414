import {
  type OncologySheetRow,
  strongestEffect,
  type TreatmentModality,
  type TreatmentPlanStatus,
  type TreatmentSessionStatus,
} from '../../../../contract/oncology/record';
import type { CodeOptions } from '../../../core/form/form_item';
import { type DateValue, parseDateText } from '../../../core/text/dates';
import type { Format } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

export const treatmentModalities = vocabulary<TreatmentModality>(
  {
    CHEMOTHERAPY: ['Chimiothérapie', 'Chemotherapy'],
    RADIOTHERAPY: ['Radiothérapie', 'Radiotherapy'],
    SURGERY: ['Chirurgie', 'Surgery'],
    IMMUNOTHERAPY: ['Immunothérapie', 'Immunotherapy'],
    HORMONE_THERAPY: ['Hormonothérapie', 'Hormone therapy'],
    TARGETED_THERAPY: ['Thérapie ciblée', 'Targeted therapy'],
    PALLIATIVE_CARE: ['Soins palliatifs', 'Palliative care'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

export const treatmentPlanStatuses = vocabulary<TreatmentPlanStatus>({
  PLANNED: ['prévu', 'planned'],
  ACTIVE: ['en cours', 'ongoing'],
  COMPLETED: ['terminé', 'completed'],
  STOPPED: ['arrêté', 'stopped'],
});

export const treatmentSessionStatuses = vocabulary<TreatmentSessionStatus>({
  SCHEDULED: ['prévue', 'scheduled'],
  DONE: ['faite', 'done'],
  MISSED: ['manquée', 'missed'],
  CANCELLED: ['annulée', 'cancelled'],
});

export const { label: treatmentModalityLabel } = treatmentModalities;
export const { label: treatmentPlanStatusLabel } = treatmentPlanStatuses;
export const { label: treatmentSessionStatusLabel } = treatmentSessionStatuses;

/** How strongly a side effect is felt. */
const effectLevels: readonly Wording[] = [
  ['Aucune', 'None'],
  ['Légère', 'Mild'],
  ['Modérée', 'Moderate'],
  ['Forte', 'Strong'],
];

/** What a selector offers; a stored code that is newer than this build stays as it is. */
export const optionsWith = (
  words: { options: CodeOptions; wording: (code: string) => Wording },
  stored: string | undefined,
): CodeOptions => ({ ...words.options, ...(stored !== undefined && { [stored]: words.wording(stored) }) });

/** How strongly a side effect is felt, from 0 on; whatever lies outside counts as the nearest. */
export const levelWording = (level: number): Wording =>
  effectLevels[Math.min(Math.max(Math.trunc(level), 0), strongestEffect)] ?? '';

/** Facts in one line; what is missing leaves no gap. */
export const factLine = (...facts: (string | null | undefined | false)[]): string =>
  facts.filter(Boolean).join('\u00a0· ');

/** A day or an instant; nothing for what can't be read. */
export const oncologyDateText = (write: Format['date'], value: DateValue): string =>
  parseDateText(value) ? write(value) : '';

/** A stage with the system in which it was established. */
export const stageOf = ({ stage, stage_system }: Pick<OncologySheetRow, 'stage' | 'stage_system'>): string =>
  stage ? `${stage_system ?? ''} ${stage}`.trim() : '';
