import { queryOptions } from '@tanstack/react-query';
import type { HandoffPrefillRow, HandoffRow, HandoffSection } from '../../../../contract/workspace/nursing';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import { sharedWork } from '../../../core/state/shared_work';
import { vocabulary } from '../../../core/text/vocabulary';

/** What a hand-over consists of, in the order in which it is written and read. */
export const handoffSections = vocabulary<HandoffSection>(
  {
    state: ['État observé du patient', 'Observed state'],
    vitals: ['Constantes récentes', 'Recent vital signs'],
    care_done: ['Soins réalisés', 'Care done'],
    meds_given: ['Traitements administrés', 'Medication given'],
    incidents: ['Incidents ou changements', 'Incidents or changes'],
    todo: ['Tâches restant à faire', 'Remaining tasks'],
  },
  'todo',
);

export const sectionKeys = Object.keys(handoffSections.options) as HandoffSection[];

export const handoffsProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['patient_handoffs', patientId],
    queryFn: async () => (await callAppRpc('patient_handoffs', { p_patient: patientId })) ?? [],
    ...sharedWork,
  });

export type HandoffTexts = Record<HandoffSection, string>;

/** What was typed, as it is sent: all sections, an empty one too. */
export const writtenTexts = (notes: JsonMap): HandoffTexts =>
  Object.fromEntries(sectionKeys.map((key) => [key, textOf(notes[key]).trim()])) as HandoffTexts;

const bulleted = (...lists: (string[] | null)[]): string =>
  lists.flatMap((lines) => (lines ?? []).map((line) => `• ${line}`)).join('\n');

/** The sections that the record can fill in; how the patient is, only the nurse can tell. */
export const filledSections = (found: HandoffPrefillRow): Omit<HandoffTexts, 'state'> => ({
  vitals: bulleted(found.vitals),
  care_done: bulleted(found.care_done, found.care_not_done),
  meds_given: bulleted(found.meds_given),
  incidents: bulleted(found.incidents),
  todo: bulleted(found.todo),
});

export const isValidated = ({ status }: HandoffRow): boolean => status === 'VALIDATED';

const handedOverAt = (row: HandoffRow): number => Date.parse(row.validated_at ?? row.created_at);

/**
 * The last hand-over that says something, where somebody who has begun to write her own hasn't read it by then. Drafts
 * are begun early in a shift: the list, which goes by that, may have it below an older one.
 */
export const handedOverSince = (rows: readonly HandoffRow[], begunAt: number | null) =>
  rows
    .filter((row) => isValidated(row) && sectionKeys.some((key) => row.content?.[key]))
    .filter((row) => begunAt == null || handedOverAt(row) > begunAt)
    .toSorted((one, other) => handedOverAt(other) - handedOverAt(one))
    .at(0);

export const isSameHandoff = (
  row: HandoffRow,
  sent: { texts: HandoffTexts; isValidated: boolean },
): boolean =>
  isValidated(row) === sent.isValidated &&
  sectionKeys.every((key) => (row.content?.[key] ?? '') === sent.texts[key]);
