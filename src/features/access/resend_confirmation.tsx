import { useState } from 'react';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { AuthRepository } from '../../core/account/auth_repository';
import { toAppError } from '../../core/errors/app_error';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import styles from './resend_confirmation.module.css';
import { hasJustGotMail } from './second_mail';

const sentAgain: Wording = [
  'E-mail renvoyé. Pensez à regarder dans les courriers indésirables (spam).',
  'Email sent again. Remember to check your spam folder.',
];
const justSent: Wording = [
  'Un e-mail vient de partir. Pensez à regarder dans les courriers indésirables (spam). Pour en demander un autre, attendez une minute.',
  'An email has just been sent. Remember to check your spam folder. Wait a minute before asking for another one.',
];

/** Sends the mail with the confirmation link once more, and says what has come of it. */
export function ResendConfirmation({ email }: { email: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [isResending, setResending] = useState(false);
  const [outcome, setOutcome] = useState<Wording | null>(null);

  async function resend() {
    setResending(true);
    setOutcome(null);
    try {
      await AuthRepository.resendSignupConfirmation(email);
      setOutcome(sentAgain);
    } catch (failure) {
      setOutcome(hasJustGotMail(failure) ? justSent : toAppError(failure).sentence);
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
      <p role="status">{outcome && text(outcome)}</p>
    </div>
  );
}
