/*
 * Ties the `photo` answer to the photo picker: the stored value is read as a path, an empty one
 * becomes null, and a new pick goes back through `change`.
 */
import { useFormField } from '../../../core/form/form_field';
import { RegistrationPhoto } from '../../../core/form/registration_photo';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';

export function ProfessionalPhotoField() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('photo');
  return (
    <RegistrationPhoto
      path={textOf(value) || null}
      onPick={change}
      note={pickLocalized('Photo professionnelle (facultative)', 'Professional photo (optional)')}
    />
  );
}
