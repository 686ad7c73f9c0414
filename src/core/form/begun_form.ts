import { jsonMapOrEmpty } from '../backend/json_map';
import { observed } from './observation_note';
import { readKept } from './unsaved_answers';

/**
 * Patients change while an observation can't be sent: the next one gets a form of its own. Only one that nobody has tried
 * to send yet is opened again; undefined where there is none.
 */
export async function findBegunForm<Form>(
  waiting: readonly Form[],
  keptNameOf: (form: Form) => string,
): Promise<Form | undefined> {
  for (const form of waiting) {
    const { steps } = await readKept(keptNameOf(form));
    if (!jsonMapOrEmpty(steps)[observed]) return form;
  }
  return undefined;
}
