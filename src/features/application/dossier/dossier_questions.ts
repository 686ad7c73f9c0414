import type { FormItem } from '../../../core/form/form_item';

/** What stands in the sections of the wizard; the dossier arranges it in sections of its own. */
export const questionsIn = (items: readonly FormItem[]): FormItem[] =>
  items.flatMap((item) => (item.kind === 'section' ? questionsIn(item.items) : [item]));

/** Lets the questions of those names be read, but not changed. */
export const lockQuestions = (items: readonly FormItem[], names: readonly string[]): FormItem[] =>
  items.map((item) => {
    if (item.kind === 'section') return { ...item, items: lockQuestions(item.items, names) };
    return 'name' in item && names.includes(item.name) ? { ...item, disabled: true } : item;
  });
