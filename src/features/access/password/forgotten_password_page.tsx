import { useState } from 'react';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import { emailQuestion } from '../../../core/form/contact_questions';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { mailPasswordLink } from './password_recovery';

const questions = [
  {
    kind: 'note',
    text: [
      "Écrivez l'adresse e-mail de votre compte. Vous y recevrez un lien pour choisir un nouveau mot de passe.",
      'Enter the email address of your account. We will send it a link to choose a new password.',
    ],
  },
  { ...emailQuestion, autoComplete: 'username' },
] as const satisfies Questions;

/** Sends the link with which somebody chooses a new password. */
export function ForgottenPasswordPage({ email: known = '' }: { email?: string }) {
  const pickLocalized = usePickLocalized();
  const [sentTo, setSentTo] = useState<string | null>(null);
  return (
    <SimplePage title={pickLocalized('Mot de passe oublié', 'Forgot password')}>
      <FormTask
        name="forgotten_password"
        submitLabel={
          sentTo
            ? pickLocalized("Renvoyer l'e-mail", 'Resend the email')
            : pickLocalized('Recevoir le lien', 'Get the link')
        }
        questions={questions}
        start={{ email: known }}
        save={async ({ email }) => {
          await mailPasswordLink(email);
          setSentTo(email);
        }}
        onSaved={() => {}}
      />
      <div role="status">
        {sentTo && (
          <InfoNote icon={<IcOutlineMarkEmailUnread />} tone="teal">
            {pickLocalized(
              `Si un compte existe avec l'adresse ${sentTo}, un e-mail y arrive dans quelques minutes. Ouvrez le lien qu'il contient, sur ce téléphone ou un autre. Pensez à regarder dans les courriers indésirables (spam). Pour en demander un autre, attendez une minute.`,
              `If there is an account with the address ${sentTo}, an email will arrive there within a few minutes. Open the link inside, on this phone or another one. Remember to check your spam folder. Wait a minute before asking for another one.`,
            )}
          </InfoNote>
        )}
      </div>
    </SimplePage>
  );
}
