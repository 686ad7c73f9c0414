import { usePage } from '../navigation/page_context';
import { noteTyping } from '../platform/typed_work';
import { useWording } from '../text/wording';
import { DocumentPhotoTile } from '../ui/fields/document_photo_tile';
import { pickAndStorePhoto, pickDocumentPhoto, pickPortraitPhoto } from '../ui/fields/photo_source_sheet';
import { useFormField } from './form_field';
import type { PhotoQuestion } from './form_item';
import { textOf } from './text_answer';

/** A photo of the form: a document, or a face. */
export function PhotoField({ capture, ...question }: PhotoQuestion) {
  return capture ? <capture.Field {...question} capture={capture} /> : <PhotoTile {...question} />;
}

function PhotoTile(props: PhotoQuestion) {
  const { name, label, tag, isPortrait, required, note } = props;
  const page = usePage();
  const text = useWording();
  const { value, error, change } = useFormField(name);
  return (
    <DocumentPhotoTile
      label={text(label)}
      photo={textOf(value) || null}
      required={required}
      isPortrait={isPortrait}
      note={note && text(note)}
      error={error}
      onPress={async () => {
        const path = await pickAndStorePhoto(tag, isPortrait ? pickPortraitPhoto : pickDocumentPhoto);
        if (!path) return;
        change(path);
        noteTyping(page.key);
      }}
    />
  );
}
