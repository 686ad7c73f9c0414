import { push } from '../navigation/page_stack';
import { usePickLocalized } from '../text/language';
import { TextButton } from '../ui/buttons/text_button';
import type { Questions } from './form_item';

/** With which every registration ends. */
export const termsQuestions = <const Name extends string>(name: Name) =>
  [
    {
      kind: 'consent',
      name,
      label: [
        "J'ai lu et j'accepte les conditions d'utilisation et la politique de confidentialité de Tuvela RDC.",
        'I have read and accept the Tuvela RDC terms of use and privacy policy.',
      ],
      required: true,
    },
    { kind: 'own', view: <TermsLink /> },
  ] as const satisfies Questions;

function TermsLink() {
  const pickLocalized = usePickLocalized();
  return (
    <div>
      <TextButton
        label={pickLocalized('Lire les conditions', 'Read the terms')}
        onPress={() => push('/legal')}
      />
    </div>
  );
}
