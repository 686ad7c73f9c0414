import { useWhileOpen } from '../navigation/page_context';
import { deleteStoredFile } from '../platform/file_store';
import type { FormMap } from './form_map';
import { textOf } from './text_answer';

/**
 * Deletes the photos that were taken for an answer once the page has closed: those that another one has replaced, and
 * the last one too unless it is kept with answers that aren't saved yet.
 */
export function useTakenPhotos(form: FormMap, name: string, isKept = () => false): void {
  useWhileOpen(() => {
    const photoNow = () => textOf(form.values()[name]);
    const taken = new Set([photoNow()]);
    const stopListening = form.state.subscribe(() => taken.add(photoNow()));
    return () => {
      stopListening();
      if (isKept()) taken.delete(photoNow());
      for (const photo of taken) void deleteStoredFile(photo).catch(() => {});
    };
  });
}
