import { useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import { userErrorWording } from '../../../core/errors/app_error_sentences';
import { readAnswers } from '../../../core/form/answers';
import { FormMapProvider } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { useAnswersOfVisit } from '../../../core/form/unsaved_answers';
import { push } from '../../../core/navigation/page_stack';
import { isEmailAddress } from '../../../core/text/email_address';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { hasSupportContacts, SupportContacts } from '../../help/support_contacts';
import { mailPasswordLink } from './password_recovery';

const questions = [
  {
    kind: 'email',
    name: 'email',
    label: ['Adresse e-mail', 'Email address'],
    hint: ['nom@exemple.cd', 'nom@exemple.cd'],
    icon: <IcOutlineEmail />,
    note: [
      "Elle se trouve dans l'application e-mail de votre téléphone.",
      "Your phone's email app shows it.",
    ],
    autoComplete: 'username',
  },
] as const satisfies Questions;

interface ForgottenPasswordPageProps {
  /** What stands on the sign-in page. */
  email?: string;
}

/** Sends the link with which somebody chooses a new password. */
export const ForgottenPasswordPage = ({ email = '' }: ForgottenPasswordPageProps) => (
  <WithKeptAnswers of="forgotten_password">
    {(answers) => <ForgottenPassword email={email} {...answers} />}
  </WithKeptAnswers>
);

function ForgottenPassword({ email: known, kept, keptAs }: KeptAnswers & { email: string }) {
  const pickLocalized = usePickLocalized();
  const form = useAnswersOfVisit(kept, keptAs, { email: known });
  const [sentTo, setSentTo] = useState<string | null>(null);

  async function send() {
    const { email } = readAnswers(questions, form.values());
    if (!isEmailAddress(email)) return form.showProblems({ email: userErrorWording('invalidEmail') });
    await mailPasswordLink(email);
    setSentTo(email);
  }

  return (
    <SimplePage title={pickLocalized('Mot de passe oublié', 'Forgot password')}>
      <TaskForm
        submitLabel={
          sentTo
            ? pickLocalized("Renvoyer l'e-mail", 'Resend the email')
            : pickLocalized('Recevoir le lien', 'Get the link')
        }
        onSubmit={send}
      >
        <p>
          {pickLocalized(
            "Écrivez l'adresse e-mail de votre compte. Vous y recevrez un lien pour choisir un nouveau mot de passe.",
            'Enter the email address of your account. We will send it a link to choose a new password.',
          )}
        </p>
        <FormMapProvider form={form}>
          <FormItems items={questions} />
        </FormMapProvider>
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
        <p>
          {pickLocalized(
            "Vous n'avez plus accès à cette adresse ? Créez un compte avec une autre, puis demandez à récupérer l'ancien.",
            "Can't you open this mailbox any more? Create an account with another address, then ask to recover the old one.",
          )}
        </p>
        <TextButton
          label={pickLocalized('Créer un compte', 'Create an account')}
          onPress={() => push('/sign-up')}
        />
        {hasSupportContacts && (
          <>
            <p>
              {pickLocalized(
                "Vous êtes professionnel, ou vous gérez une structure ? Contactez plutôt le support : un agent vérifie que c'est bien vous, puis change l'adresse de votre compte.",
                'Are you a professional, or do you run an organisation? Contact support instead: an agent checks that it is really you, then changes the address of your account.',
              )}
            </p>
            <SupportContacts />
          </>
        )}
      </TaskForm>
    </SimplePage>
  );
}
