/** A list of texts as a form holds it; a text alone counts as a list of one. */
export const listOf = (value: unknown): string[] =>
  (Array.isArray(value) ? value : [value ?? '']).map((item) => String(item).trim()).filter(Boolean);

/** Adds the item at the end, or takes it away. */
export const toggled = (list: readonly string[], item: string): string[] =>
  list.includes(item) ? list.filter((other) => other !== item) : [...list, item];

/** A list of maps as a form holds it, such as its workplaces. */
export const entriesOf = <Entry extends object>(value: unknown): Entry[] =>
  Array.isArray(value) ? value.filter((item) => typeof item === 'object' && item !== null) : [];
