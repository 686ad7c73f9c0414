import { jsonMapOrEmpty } from '../backend/json_map';
import { sameRound } from '../offline/written_moment';
import { serverNow } from '../state/server_clock';
import { observed } from './observation_note';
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
    const age = serverNow().getTime() - Date.parse(String(jsonMapOrEmpty(begun).at));
    if (!jsonMapOrEmpty(steps)[observed] && Math.abs(age) <= sameRound) return form;
  }
  return undefined;
}
