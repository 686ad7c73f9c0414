import type { AppProcedures, ParamsOf } from '../../../../contract/backend';
import { type JsonMap, jsonMapOrEmpty } from '../../../core/backend/json_map';
import type { FormMap, Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import type { PickLocalized } from '../../../core/text/language';
import { parseWholeField } from '../../../core/text/numbers';
import {
  createPrescriptionLineDraft,
  lineProblems,
  type PrescriptionLineDraft,
  toPrescriptionItem,
} from './prescription_line';

type Lines = Record<string, PrescriptionLineDraft>;

/** The medicines by a name that each keeps, in the order in which they were added. */
export const linesOf = (answers: JsonMap): Lines => jsonMapOrEmpty(answers.lines) as Lines;

export const emptyPrescription = (): JsonMap => ({
  lines: { line1: createPrescriptionLineDraft() },
  validityDays: '30',
});

export function addLine(form: FormMap): void {
  const lines = linesOf(form.values());
  const last = Math.max(...Object.keys(lines).map((name) => Number(name.slice('line'.length))));
  form.change({ lines: { ...lines, [`line${last + 1}`]: createPrescriptionLineDraft() } });
}

export function removeLine(form: FormMap, name: string): void {
  const { [name]: _gone, ...left } = linesOf(form.values());
  form.change({ lines: left });
}

/** Marks what is missing; true when the prescription can be checked and signed. */
export function checkPrescription(form: FormMap): boolean {
  const problems: Problems = Object.fromEntries(
    Object.entries(linesOf(form.values())).flatMap(([line, draft]) =>
      Object.entries(lineProblems(draft)).map(([name, problem]) => [`lines.${line}.${name}`, problem]),
    ),
  );
  form.showProblems(problems);
  return Object.keys(problems).length === 0;
}

export type WrittenPrescription = ParamsOf<AppProcedures['create_prescription']>;

export function readPrescription(
  answers: JsonMap,
  patientId: string,
  pickLocalized: PickLocalized,
): WrittenPrescription {
  return {
    p_patient: patientId,
    p_items: Object.values(linesOf(answers)).map((line) => toPrescriptionItem(pickLocalized, line)),
    p_valid_days: parseWholeField(textOf(answers.validityDays)) ?? 30,
  };
}
