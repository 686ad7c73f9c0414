import { useState } from 'react';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { AuthRepository } from '../../core/account/auth_repository';
import { toAppError } from '../../core/errors/app_error';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import styles from './resend_confirmation.module.css';

/** Sends the mail with the confirmation link once more, and says what has come of it. */
export function ResendConfirmation({ email }: { email: string }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [isResending, setResending] = useState(false);
  const [outcome, setOutcome] = useState<{ failure?: unknown } | null>(null);

  async function resend() {
    setResending(true);
    setOutcome(null);
    try {
      await AuthRepository.resendSignupConfirmation(email);
      setOutcome({});
    } catch (failure) {
      setOutcome({ failure });
    } finally {
      setResending(false);
    }
  }

  return (
    <div className={styles.resend}>
      <TextButton
        label={pickLocalized("Renvoyer l'e-mail", 'Resend the email')}
        icon={<IcRoundRefresh />}
        busy={isResending}
        onPress={resend}
      />
      <p role="status">
        {outcome &&
          ('failure' in outcome
            ? toAppError(outcome.failure).messageIn(language)
            : pickLocalized(
                'E-mail renvoyé. Pensez à regarder dans les courriers indésirables (spam).',
                'Email sent again. Remember to check your spam folder.',
              ))}
      </p>
    </div>
  );
}
