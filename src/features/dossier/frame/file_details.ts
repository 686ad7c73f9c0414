import type { JsonMap } from '../../../core/backend/json_map';
import { splitCommaList } from '../../../core/text/comma_list';

const isAnswer = (value: unknown): boolean =>
  value !== undefined &&
  value != null &&
  !(typeof value === 'string' && value.trim() === '') &&
  !(Array.isArray(value) && value.length === 0);

/** What has been answered. */
export const answered = (values: JsonMap): JsonMap =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => isAnswer(value)));

/** Whoever applied chose them from lists; in a file they are written, with commas between them. */
const writtenLists = ['competences', 'first_aid_training', 'capabilities', 'populations', 'payment_methods'];

/** The details as a form holds them, or held them when it was last on this phone. */
export const asWritten = (details: JsonMap): JsonMap =>
  Object.fromEntries(
    Object.entries(details).map(([name, value]) => [
      name,
      writtenLists.includes(name) && Array.isArray(value) ? value.join(', ') : value,
    ]),
  );

/** The details as they are sent: what was a list is one again, and what was told once stays until there is another answer. */
export const detailsToSend = (written: JsonMap, told: JsonMap): JsonMap => ({
  ...told,
  ...Object.fromEntries(
    Object.entries(answered(written)).map(([name, value]) => [
      name,
      Array.isArray(told[name]) && typeof value === 'string' ? splitCommaList(value) : value,
    ]),
  ),
});

/** What was told and has been emptied in the form since. */
export const emptiedSince = (written: JsonMap, told: JsonMap): JsonMap =>
  Object.fromEntries(Object.entries(answered(asWritten(told))).filter(([name]) => !isAnswer(written[name])));
