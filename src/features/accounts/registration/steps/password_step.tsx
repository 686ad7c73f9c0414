import { useState } from 'react';
import IcOutlineLock from '~icons/ic/outline-lock';
import { usePickLocalized } from '../../../../core/text/language';
import { PasswordField } from '../../../../core/ui/password_field';
import { SectionCard } from '../../../../core/ui/section_card';
import type { DraftForm } from '../draft_form';
import { PasswordChecklist } from '../password_checklist';
import type { NewPassword } from '../registration_checks';
import styles from './steps.module.css';

interface PasswordStepProps extends Pick<DraftForm, 'errorOf'> {
  value: NewPassword;
  onChange: (changes: Partial<NewPassword>) => void;
}

export function PasswordStep({ value, onChange, errorOf }: PasswordStepProps) {
  const pickLocalized = usePickLocalized();
  const [isHidden, setHidden] = useState(true);
  const shared = { required: true, autoComplete: 'new-password', isHidden, onHide: setHidden } as const;
  return (
    <SectionCard icon={<IcOutlineLock />} title={pickLocalized('Mot de passe', 'Password')}>
      <PasswordField
        {...shared}
        label={pickLocalized('Mot de passe', 'Password')}
        hint={pickLocalized('10 caractères', '10 characters')}
        defaultValue={value.password}
        onChange={(password) => onChange({ password })}
        error={errorOf('password')}
      />
      <PasswordField
        {...shared}
        label={pickLocalized('Confirmer le mot de passe', 'Confirm password')}
        hint={pickLocalized('Répétez votre mot de passe', 'Repeat your password')}
        defaultValue={value.confirmation}
        onChange={(confirmation) => onChange({ confirmation })}
        error={errorOf('confirmation')}
      />
      <PasswordChecklist password={value.password} />
      <p className={styles.note}>
        {pickLocalized(
          "Pour utiliser Tuvela, ajoutez une pièce d'identité officielle. La carte nationale d'identité est la pièce prioritaire. Votre pièce sera examinée par notre équipe.",
          'To use Tuvela, add an official identity document. The national ID card is the preferred document. Our team will review it.',
        )}
      </p>
    </SectionCard>
  );
}
