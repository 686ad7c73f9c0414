import type { AccountKind } from '../../../contract/account';
import { emailQuestion } from '../../core/form/contact_questions';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { correctAddress, type SentMail } from './sign_up';

interface MistypedAddress {
  kind: AccountKind;
  address: string;
}

/** Lets somebody who mistyped her address write it again; answers where the mail has gone now. */
export const askForRightAddress = (mistyped: MistypedAddress): Promise<SentMail | null | undefined> =>
  pushView<SentMail | null>(<AddressCorrection {...mistyped} />, 'dialog');

const questions = [
  emailQuestion,
  {
    kind: 'password',
    name: 'password',
    label: ['Mot de passe', 'Password'],
    required: true,
    note: [
      "Celui que vous avez choisi pour votre inscription : il montre que c'est bien vous.",
      'The one you chose when you signed up: it shows that it is you.',
    ],
  },
] as const satisfies Questions;

function AddressCorrection({ kind, address }: MistypedAddress) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="address_correction"
      about={null}
      title={pickLocalized("Corriger l'adresse", 'Correct the address')}
      saveLabel={pickLocalized("Envoyer l'e-mail", 'Send the email')}
      questions={questions}
      start={{ email: address }}
      save={({ email, password }) => correctAddress(kind, address, email, password)}
    />
  );
}
