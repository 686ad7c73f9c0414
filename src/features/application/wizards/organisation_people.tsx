import IcOutlineContactPhone from '~icons/ic/outline-contact-phone';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineManageAccounts from '~icons/ic/outline-manage-accounts';
import IcOutlineMedicalInformation from '~icons/ic/outline-medical-information';
import type { FormItem } from '../form/form_item';
import { functionTitles } from './shared_questions';
import { isCareFacility } from './type_conditions';

interface Person {
  required?: boolean;
  /** The medical director's position is known. */
  hasPosition?: boolean;
}

const organisationPersonFields = ({ required = false, hasPosition = true }: Person = {}): FormItem[] => {
  const position: FormItem = {
    kind: 'choice',
    name: 'function_title',
    label: ['Fonction', 'Position'],
    options: functionTitles,
    other: true,
  };
  return [
    { kind: 'capitals', name: 'last_name', label: ['Nom', 'Last name'], required },
    { kind: 'capitals', name: 'middle_name', label: ['Postnom', 'Middle name (postnom)'] },
    { kind: 'names', name: 'first_name', label: ['Prénom', 'First name'], required },
    ...(hasPosition ? [position] : []),
    { kind: 'phone', name: 'phone', label: ['Numéro de téléphone', 'Phone number'], required },
    { kind: 'email', name: 'email', label: ['E-mail', 'Email'] },
  ];
};

const contactPerson = (number: number): FormItem => ({
  kind: 'section',
  icon: <IcOutlineContactPhone />,
  title: [`Personne de contact ${number}`, `Contact person ${number}`],
  part: `contact${number}`,
  items: organisationPersonFields(),
});

/** Who runs the organisation, and who can be asked about it. */
export const peopleItems: FormItem[] = [
  {
    kind: 'section',
    icon: <IcOutlineManageAccounts />,
    title: ['Gérant', 'Manager'],
    part: 'manager',
    items: [
      {
        kind: 'note',
        icon: <IcOutlineInfo />,
        text: [
          'Le gérant gère directement la structure. Il signera la déclaration à la fin du formulaire. Ajoutez aussi 2 à 3 personnes de contact.',
          'The manager runs the organisation directly and will sign the declaration at the end. Also add 2 to 3 contact persons.',
        ],
      },
      ...organisationPersonFields({ required: true }),
    ],
  },
  {
    when: isCareFacility,
    kind: 'section',
    icon: <IcOutlineMedicalInformation />,
    title: ['Directeur médical', 'Medical director'],
    part: 'medical_director',
    items: organisationPersonFields({ hasPosition: false }),
  },
  ...[1, 2, 3].map(contactPerson),
];
