import { jsonMapOrEmpty } from '../backend/json_map';
import { observed } from './observation_note';
import { typedEarlier } from './typed_earlier';
import { readKept } from './unsaved_answers';

/**
 * Patients change while an observation can't be sent: the next one gets a form of its own. Only one of this round that
 * nobody has tried to send yet is opened again, or its values would pass for those of now; undefined where there is none.
 */
export async function findBegunForm<Form>(
  waiting: readonly Form[],
  keptNameOf: (form: Form) => string,
): Promise<Form | undefined> {
  for (const form of waiting) {
    const { steps, begun } = await readKept(keptNameOf(form));
    if (begun && !jsonMapOrEmpty(steps)[observed] && !typedEarlier({ begun })) return form;
  }
  return undefined;
}
