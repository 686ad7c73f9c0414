import type { JsonMap } from '../../../core/backend/json_map';
import { mapAt } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';

/** The names under which the photos of an application are kept on this phone. */
export function photosIn(form: JsonMap): string[] {
  const documents = Object.keys(mapAt(form, ['docs'])).map((code) => mapAt(form, ['docs', code]).path);
  return [form.photo, form.id_front, form.id_back, ...documents].map(textOf).filter(Boolean);
}
