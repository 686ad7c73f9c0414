import type { ReportContent, ReportDraftRow } from '../../../../contract/teleconsultation/reports';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { postServiceApi } from '../../../core/backend/service_api';
import { textOf } from '../../../core/form/text_answer';
import { reportSections } from './report_sections';

export async function startReportDraft(appointmentId: string): Promise<ReportDraftRow> {
  const draft = await callAppRpc('start_report_draft', { p_appointment: appointmentId });
  if (typeof draft?.id !== 'string') throw new TypeError('The draft has no identifier');
  return draft;
}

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

export const saveReportDraft = (draftId: string, answers: JsonMap) =>
  callAppRpc('save_report_draft', {
    p_draft: draftId,
    p_content: writtenContent(answers),
    p_working_text: textOf(answers.working_text),
  });

export const signReport = (draftId: string) => callAppRpc('sign_report', { p_draft: draftId });

export const similarCases = (symptoms: string) =>
  callAppRpc('similar_cases', { p_symptoms: symptoms.trim() });

export const draftReportWithAi = (appointmentId: string) =>
  postServiceApi(`/appointments/${appointmentId}/report-draft/ai`);
