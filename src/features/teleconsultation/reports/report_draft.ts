import type { ReportContent, ReportDraftRow } from '../../../../contract/teleconsultation/reports';
import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import { reportSections } from './report_sections';

/** The texts that a draft or a proposal has for the sections; whatever else stands there is left out. */
export const sectionTexts = (content: JsonMap | null | undefined): ReportContent =>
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

const textAt = (answers: JsonMap, name: string): string => textOf(answers[name]).trim();

/**
 * What was written on another phone or computer while this one had the report open: it comes into the form, below what
 * was typed here in the same place. `known` is all that the backend may hold by this form's own doing.
 */
export const writtenElsewhere = (known: readonly JsonMap[], typed: JsonMap, now: JsonMap): JsonMap =>
  Object.fromEntries(
    Object.keys(now).flatMap((name) => {
      const [mine, theirs] = [textAt(typed, name), textAt(now, name)];
      const isKnown = (text: string) => known.some((version) => textAt(version, name) === text);
      if (mine === theirs || isKnown(theirs)) return [];
      return [[name, isKnown(mine) ? theirs : [mine, theirs].filter(Boolean).join('\n')]];
    }),
  );
