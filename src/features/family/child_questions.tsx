import IcOutlineInfo from '~icons/ic/outline-info';
import type { MinorParams } from '../../../contract/family';
import type { JsonMap } from '../../core/backend/json_map';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { refusalSentences } from '../../core/errors/refusal';
import { useFormField } from '../../core/form/form_field';
import type { CodeOptions, FormItem } from '../../core/form/form_item';
import type { Problems } from '../../core/form/form_map';
import { textOf } from '../../core/form/text_answer';
import { fullAge, yearsSince } from '../../core/text/ages';
import { formatIsoDate } from '../../core/text/dates';
import { useWording, type Wording } from '../../core/text/wording';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { relationships } from './family';

/** What is chosen as long as nobody has said otherwise. */
export const nothingAnswered = { sex: 'UNDISCLOSED', relationship: 'PARENT' };

const notAMinor: Wording = [
  'Cette personne a 18 ans ou plus : elle doit créer son propre compte.',
  'This person is 18 or older: they must create their own account.',
];

export const explainRegistration = refusalSentences(
  {
    IDENTITY_VERIFICATION_REQUIRED: [
      "Faites d'abord vérifier votre propre identité (Profil → Identité).",
      'First have your own identity verified (Profile → Identity).',
    ],
    NOT_A_MINOR: notAMinor,
  },
  consultationErrorMessage,
);

const sexes: CodeOptions = {
  FEMALE: ['Fille', 'Girl'],
  MALE: ['Garçon', 'Boy'],
  UNDISCLOSED: ['Ne pas préciser', 'Prefer not to say'],
};

interface OneInSightProps {
  as: typeof ChoiceChips | typeof RadioRows;
  name: string;
  label: Wording;
  options: CodeOptions;
}

/** One of a few answers that all are in sight. */
function OneInSight({ as: Field, name, label, options }: OneInSightProps) {
  const text = useWording();
  const { value, change } = useFormField(name);
  return (
    <Field
      label={text(label)}
      options={Object.entries(options).map(([code, word]) => ({ value: code, label: text(word) }))}
      value={textOf(value)}
      onChange={change}
    />
  );
}

export const childQuestions: FormItem[] = [
  {
    kind: 'note',
    icon: <IcOutlineInfo />,
    text: [
      'Votre identité doit être vérifiée. Joignez un justificatif du lien : acte de naissance, jugement de tutelle ou autre décision officielle.',
      'Your identity must be verified. Attach proof of the link: birth certificate, guardianship ruling or other official decision.',
    ],
  },
  {
    kind: 'text',
    name: 'full_name',
    label: ["Nom complet de l'enfant", "Child's full name"],
    required: true,
    check: (name) => (name.length < 2 ? ['Écrivez le nom en entier.', 'Write the whole name.'] : null),
  },
  {
    kind: 'birthday',
    name: 'date_of_birth',
    label: ['Date de naissance', 'Date of birth'],
    required: true,
    range: (today) => ({ first: '1900-01-01', last: formatIsoDate(today) }),
  },
  {
    kind: 'own',
    view: null,
    problems: ({ date_of_birth }): Problems =>
      date_of_birth && yearsSince(textOf(date_of_birth)) >= fullAge ? { date_of_birth: notAMinor } : {},
  },
  {
    kind: 'own',
    view: <OneInSight as={ChoiceChips} name="sex" label={['Sexe', 'Sex']} options={sexes} />,
  },
  {
    kind: 'own',
    view: (
      <OneInSight
        as={RadioRows}
        name="relationship"
        label={["Votre lien avec l'enfant", 'Your link with the child']}
        options={relationships.options}
      />
    ),
  },
  {
    kind: 'photo',
    name: 'photo',
    label: ['Justificatif du lien', 'Proof of the link'],
    tag: 'representation',
    required: true,
  },
  {
    kind: 'note',
    text: [
      "Photo nette et complète du document. Il n'est vu que par l'agent qui vérifie.",
      'A clear, complete photo of the document. Only the checking agent sees it.',
    ],
  },
  {
    kind: 'consent',
    name: 'certified',
    label: [
      'Je certifie être le représentant légal de cet enfant et que les informations sont exactes.',
      "I certify that I am this child's legal representative and that the information is accurate.",
    ],
    required: true,
  },
];

export const minorIn = (answers: JsonMap, proofPath: string): MinorParams => ({
  p_full_name: textOf(answers.full_name).trim(),
  p_date_of_birth: textOf(answers.date_of_birth),
  p_relationship: answers.relationship as MinorParams['p_relationship'],
  p_proof_path: proofPath,
  p_sex: answers.sex as MinorParams['p_sex'],
});
