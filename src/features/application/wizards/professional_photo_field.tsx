import { usePickLocalized } from '../../../core/text/language';
import { RegistrationPhoto } from '../../accounts/registration/steps/registration_photo';
import { useFormField } from '../form/form_field';
import { textOf } from '../form/text_answer';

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
