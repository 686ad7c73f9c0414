/*
 * Asks for the manager, the medical director of a care facility and up to three contact persons,
 * all with the same field list. Each section has its own `part`, under which its answers are kept,
 * so that five people can share field names such as `last_name` without overwriting each other.
 * The part `manager` is also read by the declaration, which builds the expected signature from it.
 */
import IcOutlineContactPhone from '~icons/ic/outline-contact-phone';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineManageAccounts from '~icons/ic/outline-manage-accounts';
import IcOutlineMedicalInformation from '~icons/ic/outline-medical-information';
import type { FormItem } from '../../../core/form/form_item';
import { addressOf, mapAt } from '../../../core/form/form_map';
import { missingAnswer } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import { functionTitles } from './shared_questions';
import { isCareFacility } from './type_conditions';

interface Person {
  isNameRequired?: boolean;
  isPhoneRequired?: boolean;
  /** The medical director's position is known. */
  hasPosition?: boolean;
}

const organisationPersonFields = (person: Person = {}): FormItem[] => {
  // Contact persons pass nothing at all: their names and phone stay optional, and the position is
  // asked. Only the medical director turns the position off.
  const { isNameRequired, isPhoneRequired, hasPosition = true } = person;
  const position: FormItem = {
    kind: 'choice',
    name: 'function_title',
    label: ['Fonction', 'Position'],
    options: functionTitles,
    other: true,
  };
  return [
    { kind: 'capitals', name: 'last_name', label: ['Nom', 'Last name'], required: isNameRequired },
    { kind: 'capitals', name: 'middle_name', label: ['Postnom', 'Middle name (postnom)'] },
    { kind: 'names', name: 'first_name', label: ['Prénom', 'First name'], required: isNameRequired },
    ...(hasPosition ? [position] : []),
    {
      kind: 'phone',
      name: 'phone',
      label: ['Numéro de téléphone', 'Phone number'],
      required: isPhoneRequired,
    },
    { kind: 'email', name: 'email', label: ['E-mail', 'Email'] },
  ];
};

/** Nobody can be kept without a name, and what was told of her would be lost. */
const nameOnceBegun = (part: string): FormItem => ({
  kind: 'own',
  view: null,
  // This item draws nothing and only adds a check. It receives the answers of the whole form,
  // hence the way through `part` both in reading and in addressing the problems.
  problems(values) {
    const person = mapAt(values, [part]);
    const isMissing = (name: string) => textOf(person[name]).trim() === '';
    // An untouched person has no keys, and `every` is true for an empty list, so she passes. So
    // does one whose fields were all emptied again.
    if (Object.keys(person).every(isMissing)) return {};
    // The middle name is never demanded. A second contact with only a phone number gets two
    // problems, at her last and first name; with a first name as well, one remains.
    const missing = ['last_name', 'first_name'].filter(isMissing);
    return Object.fromEntries(missing.map((name) => [addressOf([part], name), missingAnswer]));
  },
});

/**
 * The index comes from `map` and starts at 0, so `contact1` is titled "Contact person 1".
 */
const contactPerson = (part: string, index: number): FormItem => ({
  kind: 'section',
  icon: <IcOutlineContactPhone />,
  title: [`Personne de contact ${index + 1}`, `Contact person ${index + 1}`],
  part,
  items: [...organisationPersonFields(), nameOnceBegun(part)],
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
      ...organisationPersonFields({ isNameRequired: true, isPhoneRequired: true }),
    ],
  },
  {
    when: isCareFacility,
    kind: 'section',
    icon: <IcOutlineMedicalInformation />,
    title: ['Directeur médical', 'Medical director'],
    part: 'medical_director',
    items: organisationPersonFields({ isNameRequired: true, hasPosition: false }),
  },
  ...['contact1', 'contact2', 'contact3'].map(contactPerson),
];
