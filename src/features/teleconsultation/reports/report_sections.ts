import type { ReportContent } from '../../../../contract/teleconsultation/reports';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';

const titles = vocabulary(
  {
    motif: ['Motif', 'Reason'],
    symptomes: ['Symptômes', 'Symptoms'],
    diagnostic: ['Diagnostic', 'Diagnosis'],
    traitement: ['Traitement', 'Treatment'],
    conseils: ['Conseils', 'Advice'],
    suivi: ['Suivi', 'Follow-up'],
  },
  'suivi',
);

export const reportSectionTitle = (pickLocalized: PickLocalized, section: string): string =>
  titles.label(pickLocalized, section);

/** In the order in which a report has them. */
export const reportSections = Object.keys(titles.options);

export interface WrittenSection {
  key: string;
  title: string;
  text: string;
}

/** The sections of a report in which something stands. */
export const writtenSections = (
  pickLocalized: PickLocalized,
  content: ReportContent | null,
): WrittenSection[] =>
  reportSections.flatMap((key) => {
    const text = content?.[key];
    return text ? { key, title: reportSectionTitle(pickLocalized, key), text } : [];
  });
