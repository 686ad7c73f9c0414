import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import type { Wording } from '../../../core/text/wording';

/** What stands in the sections of the wizard; the dossier arranges it in sections of its own. */
export const questionsIn = (items: readonly FormItem[]): FormItem[] =>
  items.flatMap((item) => (item.kind === 'section' ? questionsIn(item.items) : [item]));

/** What is said of an answer that the team checks, or has checked. */
export const checkedAnswer: Wording = [
  'Contrôlé par Tuvela : ne se change plus ici.',
  'Checked by Tuvela: no longer changed here.',
];

/** Lets the questions of those names be read, but not changed. */
export const lockQuestions = (items: readonly FormItem[], names: readonly string[]): FormItem[] =>
  items.map((item) => {
    if (item.kind === 'section') return { ...item, items: lockQuestions(item.items, names) };
    return 'name' in item && names.includes(item.name ?? '') ? { ...item, locked: checkedAnswer } : item;
  });

/** What had been typed when the page was lost, but for the questions that have been locked since. */
export const withoutLocked = (kept: JsonMap, names: readonly string[]): JsonMap =>
  Object.fromEntries(Object.entries(kept).filter(([name]) => !names.includes(name)));
