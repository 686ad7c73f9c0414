import type { JsonMap } from '../backend/json_map';
import { useWhileOpen } from '../navigation/page_context';
import { deleteStoredFile } from '../platform/file_store';
import type { Questions } from './form_item';
import { type FormMap, mapAt } from './form_map';
import { textOf } from './text_answer';
import { whenKept } from './unsaved_answers';

/** The names under which this phone holds the photos that a table asks for. */
export const photosIn = (items: Questions, values: JsonMap): string[] =>
  items.flatMap((item) => {
    if (item.kind === 'section' && item.part) return photosIn(item.items, mapAt(values, [item.part]));
    if ('items' in item) return photosIn(item.items, values);
    return item.kind === 'photo' ? textOf(values[item.name]) || [] : [];
  });

const deletePhoto = (photo: string) => deleteStoredFile(photo).catch(() => {});

/**
 * Deletes the photos that were taken for a form: one that another has replaced as soon as nothing that is kept names
 * it any more, and the last ones once the page has closed, unless they are kept with answers that aren't saved yet.
 */
export function useTakenPhotos(
  form: FormMap,
  photosOf: (values: JsonMap) => readonly string[],
  /** What the form has begun with: such photos are kept elsewhere too. */
  start: JsonMap = {},
): void {
  useWhileOpen(() => {
    const known = photosOf(start);
    const photosNow = () => photosOf(form.values()).filter((photo) => !known.includes(photo));
    let taken = photosNow();
    const stopListening = form.state.subscribe(() => {
      const photos = photosNow();
      const replaced = taken.filter((photo) => !photos.includes(photo));
      taken = photos;
      for (const photo of replaced) whenKept(() => deletePhoto(photo));
    });
    return () => {
      stopListening();
      if (!form.isUnsaved()) taken.forEach(deletePhoto);
    };
  });
}
