import { type JsonMap, jsonMapOrEmpty } from '../backend/json_map';
import { sameRound, type TypedMoment, typedNow } from '../offline/written_moment';
import { entriesOf } from './answer_list';
import { type FormMap, notes } from './form_map';

/** Notes when each answer is typed; answers what ends that. */
export const noteTyping = (form: FormMap): (() => void) =>
  form.state.subscribe(({ values }, before) => {
    const changed = Object.keys(values).filter(
      (name) => values[name] !== before.values[name] && !notes.includes(name) && name !== 'earlier',
    );
    if (changed.length === 0) return;
    const typedAt = Object.fromEntries(changed.map((name) => [name, typedNow()]));
    form.change({ typedAt: { ...jsonMapOrEmpty(values.typedAt), ...typedAt } });
  });

/** What an earlier version of the application has noted lacks the time of the phone's own clock. */
const ownTime = ({ at, own = Date.parse(at) }: TypedMoment): number => own;

/** When the latest of these answers was typed, or of all; `typedAt` is what the form has noted. */
export function lastTyped(typedAt: unknown, names: readonly string[] = []): TypedMoment | undefined {
  const moments = Object.entries(jsonMapOrEmpty(typedAt)) as [name: string, moment: TypedMoment][];
  return moments
    .flatMap(([name, moment]) => (names.length === 0 || names.includes(name) ? (moment ?? []) : []))
    .sort((one, other) => ownTime(other) - ownTime(one))[0];
}

/** The same where that was before this round; otherwise null. */
export function typedEarlier(typedAt: unknown, ...names: string[]): TypedMoment | null {
  const latest = lastTyped(typedAt, names);
  // A clock that was turned back since doesn't make it new.
  return latest && Math.abs(Date.now() - ownTime(latest)) > sameRound ? latest : null;
}

/** What was written in this form at earlier times, and neither saved nor given up. */
export const earlierAnswers = ({ earlier }: JsonMap): JsonMap[] => entriesOf<JsonMap>(earlier);

/** Begins anew where what is kept was written before this round, or nobody knows when, and puts that aside. */
export function beginNow(kept: JsonMap): JsonMap {
  const { earlier: _, ...written } = kept;
  const isNew = kept.typedAt ? !typedEarlier(kept.typedAt) : Object.keys(written).length === 0;
  return isNew ? kept : { earlier: [written, ...earlierAnswers(kept)] };
}

/** Brings back what was put aside, and puts aside what has been written since. */
export function bringBack(form: FormMap, chosen: JsonMap): JsonMap {
  const { earlier: _, ...written } = form.unsaved();
  const others = earlierAnswers(form.values()).filter((each) => each !== chosen);
  const earlier = form.isUnsaved() ? [written, ...others] : others;
  return { ...chosen, ...(earlier.length > 0 && { earlier }) };
}
