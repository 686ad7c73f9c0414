import type { ReportContent, ReportDraftRow } from '../../../../contract/teleconsultation/reports';
import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import { reportSections } from './report_sections';

/** The texts that a draft or a proposal has for the sections; whatever else stands there is left out. */
export const sectionTexts = (content: ReportContent | null | undefined): JsonMap =>
  Object.fromEntries(
    reportSections.flatMap((section) => {
      const text: unknown = content?.[section];
      return typeof text === 'string' ? [[section, text]] : [];
    }),
  );

/** What the form of a report begins with: the sections, and the professional's copy of the transcript. */
export const reportAnswers = ({ content, working_text }: ReportDraftRow): JsonMap => ({
  ...sectionTexts(content),
  working_text: working_text ?? '',
});

/** The sections of a form in which something was written. */
export const writtenContent = (answers: JsonMap): ReportContent =>
  Object.fromEntries(
    reportSections.flatMap((section) => {
      const text = textOf(answers[section]).trim();
      return text ? [[section, text]] : [];
    }),
  );
