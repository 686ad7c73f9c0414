import { usePickLocalized } from '../../../../core/text/language';
import type { NewPassword } from '../../../access/password/new_password';
import { NewPasswordFields } from '../../../access/password/new_password_fields';
import { PasswordChecklist } from '../../../access/password/password_checklist';
import type { DraftForm } from '../draft_form';
import styles from './steps.module.css';

interface PasswordStepProps extends Pick<DraftForm, 'errorOf'> {
  value: NewPassword;
  onChange: (changes: Partial<NewPassword>) => void;
}

export function PasswordStep({ value, onChange, errorOf }: PasswordStepProps) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <NewPasswordFields value={value} onChange={onChange} errorOf={errorOf} />
      <PasswordChecklist password={value.password} />
      <p className={styles.note}>
        {pickLocalized(
          "Pour utiliser Tuvela, ajoutez une pièce d'identité officielle. La carte nationale d'identité est la pièce prioritaire. Votre pièce sera examinée par notre équipe.",
          'To use Tuvela, add an official identity document. The national ID card is the preferred document. Our team will review it.',
        )}
      </p>
    </>
  );
}
