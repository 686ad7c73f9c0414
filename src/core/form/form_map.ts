import { createStore } from 'zustand/vanilla';
import { isMap, type JsonMap } from '../backend/json_map';
import type { Wording } from '../text/wording';

/** Leads to a map inside the form, such as `['docs', 'PHARMACY_AUTHORIZATION']`. */
export type Place = readonly string[];

/** What is wrong, by the place and name of the answer: `manager.last_name`. */
export type Problems = Readonly<Record<string, Wording>>;

/** The map at a place of the form; it is empty while nothing has been entered there. */
export const mapAt = (values: JsonMap, place: Place): JsonMap =>
  place.reduce<JsonMap>((map, name) => {
    const inner = map[name];
    return isMap(inner) ? inner : {};
  }, values);

function changedAt(values: JsonMap, [name, ...rest]: Place, changes: JsonMap): JsonMap {
  if (name === undefined) return { ...values, ...changes };
  return { ...values, [name]: changedAt(mapAt(values, [name]), rest, changes) };
}

/** Lies beside the answers. Alone it is nothing that anybody has written, and nobody is asked about it. */
export const notes = ['begun', 'today', 'opened', 'typedAt'];
/** What was written earlier, and waits until somebody goes on with it or erases it. */
const waits = 'earlier';

export const addressOf = (place: Place, name: string): string => [...place, name].join('.');

const isAtOrIn = (address: string, changed: string) =>
  address === changed || address.startsWith(`${changed}.`);

/**
 * Everything that one form asks, in the form in which it is kept and sent: JSON values by their names. Beside it
 * stands what the last check found wrong; what has changed since then counts as mended.
 */
export function createFormMap(
  entered: JsonMap = {},
  unsaved: JsonMap = {},
  /** The answers that are never kept, such as a password. */
  secrets: readonly string[] = [],
  /** Whom or what it is about, for a list of what waits to be saved. */
  title?: string,
) {
  const state = createStore(() => ({ values: { ...entered, ...unsaved }, problems: {} as Problems }));
  let saved = entered;
  /** The names of what has changed since it was saved. */
  const changed = () => {
    const { values } = state.getState();
    // A text that was typed and deleted again is none.
    return Object.keys({ ...saved, ...values }).filter(
      (name) => (values[name] ?? '') !== (saved[name] ?? '') && !secrets.includes(name),
    );
  };
  const isUnsaved = () => changed().some((name) => name !== waits && !notes.includes(name));
  return {
    state,
    title,
    values: (): JsonMap => state.getState().values,
    /** Takes over several answers at once; `undefined` takes one away. */
    change(changes: JsonMap, place: Place = []): void {
      const changed = Object.keys(changes).map((name) => addressOf(place, name));
      state.setState(({ values, problems }) => {
        const left = Object.entries(problems).filter(
          ([address]) => !changed.some((other) => isAtOrIn(address, other)),
        );
        return {
          values: changedAt(values, place, changes),
          problems: left.length === Object.keys(problems).length ? problems : Object.fromEntries(left),
        };
      });
    },
    showProblems: (problems: Problems): void => state.setState({ problems }),
    /** The answers that have changed since they were saved; null stands for one that was taken away. */
    unsaved(): JsonMap {
      const { values } = state.getState();
      const names = isUnsaved() ? changed() : changed().filter((name) => name === waits);
      return Object.fromEntries(names.map((name) => [name, values[name] ?? null]));
    },
    /** Whether there is anything that she would lose. */
    isUnsaved,
    markSaved(answers: JsonMap = state.getState().values): void {
      saved = { ...answers, [waits]: undefined };
    },
  };
}

export type FormMap = ReturnType<typeof createFormMap>;
