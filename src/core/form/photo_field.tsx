import { usePage } from '../navigation/page_context';
import { noteTyping } from '../platform/typed_work';
import { useWording } from '../text/wording';
import { DocumentPhotoTile } from '../ui/fields/document_photo_tile';
import { pickAndStorePhoto } from '../ui/fields/photo_source_sheet';
import { useFormField } from './form_field';
import type { PhotoQuestion } from './form_item';
import { textOf } from './text_answer';

/** A photographed document of the form. */
export function PhotoField({ name, label, tag, needs = name, required }: PhotoQuestion) {
  const page = usePage();
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const needed = useFormField(needs);
  return (
    <DocumentPhotoTile
      label={text(label)}
      photo={textOf(value) || null}
      required={required}
      error={error}
      isMarked={(error ?? needed.error) !== null}
      onPress={async () => {
        const path = await pickAndStorePhoto(tag);
        if (!path) return;
        change(path);
        noteTyping(page.key);
      }}
    />
  );
}
