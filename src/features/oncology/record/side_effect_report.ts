import type { ReactNode } from 'react';
import { isSignOfFever, situationsAt } from '../../../../contract/measurements/judgement';
import {
  type OncologyTreatmentRow,
  type SideEffectField,
  strongestEffect,
} from '../../../../contract/oncology/record';
import type { JsonMap } from '../../../core/backend/json_map';
import { failureSentence } from '../../../core/errors/refusal';
import type { FormItem } from '../../../core/form/form_item';
import { serverNow } from '../../../core/state/server_clock';
import { frenchText, type Wording } from '../../../core/text/wording';
import { levelWording } from './treatment_words';

const levels = Array.from({ length: strongestEffect + 1 }, (_, level) => level);

/** Under which name the form keeps how strongly something is felt. */
const nameOf = ({ field }: SideEffectField): string => `effect ${field}`;

/** What a patient is asked about, as the care team wants to know it; what can't wait is answered at once. */
export const effectQuestions = (fields: readonly SideEffectField[], feverNote: ReactNode): FormItem[] =>
  fields.flatMap((field): FormItem[] => [
    {
      kind: 'select',
      look: 'scale',
      name: nameOf(field),
      label: [field.fr, field.en],
      options: Object.fromEntries(levels.map((level) => [level, levelWording(level)])),
      assumed: '0',
    },
    ...(isSignOfFever(field)
      ? [
          {
            kind: 'own',
            view: feverNote,
            when: (values) => hasFever([field], values),
          } as const satisfies FormItem,
        ]
      : []),
  ]);

/** What is felt, by its field; what isn't is left out. */
export const effectsIn = (fields: readonly SideEffectField[], answers: JsonMap): Record<string, number> =>
  Object.fromEntries(
    fields
      .map((field) => [field.field, Number(answers[nameOf(field)] ?? 0)] as const)
      .filter(([, level]) => level > 0),
  );

/** Whether she has a fever or shivers, however little. */
export const hasFever = (fields: readonly SideEffectField[], answers: JsonMap): boolean =>
  Object.keys(effectsIn(fields.filter(isSignOfFever), answers)).length > 0;

/** Whether somebody has to see her now, whatever the network does: for a fever, or what is felt as strongly as can be said. */
export const isGrave = (fields: readonly SideEffectField[], answers: JsonMap): boolean =>
  hasFever(fields, answers) || Object.values(effectsIn(fields, answers)).includes(strongestEffect);

/** Whether her treatment weakens the defences now, so that a fever is an emergency. */
export const isWeakened = (plans: OncologyTreatmentRow['plans']): boolean =>
  situationsAt(serverNow().toISOString(), [], plans ?? []).length > 0;

/** The treatment that a report belongs to; with several, or none, nobody can tell. */
export function planOfReport(plans: OncologyTreatmentRow['plans']): string | null {
  const running = plans?.filter(({ status }) => status === 'ACTIVE') ?? [];
  return running.length === 1 ? (running[0]?.id ?? null) : null;
}

/** Whoever reads why it has failed must not rely on help that nobody has called. */
export function explainReport(failure: unknown, mustGo: boolean): Wording {
  const why = failureSentence(failure);
  const [french, english] = mustGo
    ? [
        "Allez à l'hôpital maintenant, sans attendre le réseau.",
        'Go to the hospital now, without waiting for the network.',
      ]
    : ["Votre équipe n'est peut-être pas encore prévenue.", 'Your care team may not know yet.'];
  return [`${frenchText(why)} ${french}`, `${typeof why === 'string' ? why : why[1]} ${english}`];
}
