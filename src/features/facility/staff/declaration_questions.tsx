import { useQuery } from '@tanstack/react-query';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineSchool from '~icons/ic/outline-school';
import { isTraining, type StaffCategory, type StaffRelation } from '../../../../contract/facility/staff';
import type { JsonMap } from '../../../core/backend/json_map';
import { dayOf } from '../../../core/form/day_answer';
import { useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { BulletList } from '../../../core/ui/lists/bullet_list';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { expectedDocumentsProvider } from './staff';
import { chosenId, DepartmentField, facilityItem, SupervisorField } from './staff_choice_fields';
import { staffCategories, staffRelations } from './staff_words';

const areNamesMissing: Wording = ['Nom et prénom obligatoires.', 'Last and first name required.'];

const isTrainingDeclaration = ({ category, relation_type }: JsonMap) => isTraining(category, relation_type);

const latestYears = 6;
/** When somebody can begin and end to work at a facility. */
export const engagementRange = (today: Date) => ({
  first: '2000-01-01',
  last: `${today.getFullYear() + latestYears}-01-01`,
});
const birthRange = (today: Date) => ({ first: '1940-01-01', last: formatIsoDate(today) });

const isBeforeStart = (day: string, { starts_on }: JsonMap): Wording | null =>
  day < dayOf(starts_on) ? ['La fin précède le début.', 'The end is before the start.'] : null;

/** Only the names must be known at once: whatever else is missing is asked for when the declaration is submitted. */
export const declarationQuestions = [
  facilityItem,
  {
    kind: 'section',
    icon: <IcOutlinePerson />,
    title: ['Identité', 'Identity'],
    items: [
      {
        kind: 'capitals',
        name: 'last_name',
        label: ['Nom', 'Last name'],
        required: true,
        missing: areNamesMissing,
        autoComplete: 'off',
      },
      { kind: 'capitals', name: 'middle_name', label: ['Post-nom', 'Middle name'], autoComplete: 'off' },
      {
        kind: 'names',
        name: 'first_name',
        label: ['Prénom', 'First name'],
        required: true,
        missing: areNamesMissing,
        autoComplete: 'off',
      },
      {
        kind: 'date',
        name: 'birth_date',
        label: ['Date de naissance (aide à éviter les doublons)', 'Birth date (helps avoid duplicates)'],
        range: birthRange,
      },
      {
        kind: 'phone',
        name: 'phone',
        label: ['Téléphone', 'Phone'],
        autoComplete: 'off',
        isJudgedLater: true,
      },
      { kind: 'email', name: 'email', label: ['E-mail', 'Email'], autoComplete: 'off' },
    ],
  },
  {
    kind: 'section',
    icon: <IcOutlineBadge />,
    title: ['Fonction et rattachement', 'Role and engagement'],
    items: [
      {
        kind: 'select',
        name: 'category',
        label: ['Catégorie professionnelle', 'Professional category'],
        options: staffCategories.options,
        assumed: 'GENERAL_PRACTITIONER',
      },
      {
        kind: 'text',
        name: 'category_other',
        label: ['Préciser la catégorie', 'Specify the category'],
        when: ({ category }) => category === 'OTHER',
      },
      {
        kind: 'text',
        name: 'specialty',
        label: ['Spécialité *', 'Specialty *'],
        when: ({ category }) => category === 'SPECIALIST',
      },
      {
        kind: 'text',
        name: 'professional_number',
        label: [
          "Numéro professionnel / d'inscription (si applicable)",
          'Professional / registration number (if applicable)',
        ],
        autoComplete: 'off',
      },
      {
        kind: 'select',
        name: 'relation_type',
        label: ['Type de relation', 'Relationship type'],
        options: staffRelations.options,
        assumed: 'EMPLOYEE',
      },
      { kind: 'own', name: 'department_id', read: chosenId, view: <DepartmentField /> },
      { kind: 'text', name: 'function_title', label: ['Fonction ou poste', 'Function or position'] },
      { kind: 'date', name: 'starts_on', label: ['Début', 'Start'], range: engagementRange },
      {
        kind: 'date',
        name: 'ends_on',
        label: ['Fin *', 'End *'],
        range: engagementRange,
        check: isBeforeStart,
        when: isTrainingDeclaration,
      },
      {
        kind: 'date',
        name: 'ends_on',
        label: ['Fin', 'End'],
        range: engagementRange,
        check: isBeforeStart,
        when: (values) => !isTrainingDeclaration(values),
      },
    ],
  },
  {
    kind: 'section',
    icon: <IcOutlineSchool />,
    title: ['Formation et supervision', 'Training and supervision'],
    when: isTrainingDeclaration,
    items: [
      { kind: 'own', name: 'supervisor_user_id', read: chosenId, view: <SupervisorField /> },
      {
        kind: 'text',
        name: 'training_institution',
        label: ['Établissement de formation ou organisme partenaire *', 'Training institution or partner *'],
      },
      {
        kind: 'text',
        name: 'training_program',
        label: ['Programme ou type de stage', 'Programme or traineeship type'],
      },
      {
        kind: 'text',
        name: 'training_objectives',
        label: ['Objectifs (facultatif)', 'Objectives (optional)'],
        lines: 6,
      },
      {
        kind: 'note',
        text: [
          "Un stagiaire n'obtient aucun accès professionnel automatique.",
          'A trainee gets no automatic professional access.',
        ],
      },
    ],
  },
  {
    kind: 'section',
    icon: <IcOutlineDescription />,
    title: ['Pièces prévues pour cette catégorie', 'Documents expected for this category'],
    items: [
      { kind: 'own', view: <ExpectedDocuments /> },
      {
        kind: 'note',
        text: [
          "Les pièces se déposent après l'enregistrement, depuis la fiche de la déclaration.",
          'Documents are added after saving, from the declaration page.',
        ],
      },
    ],
  },
] as const satisfies Questions;

/** What a field is called, to tell of it elsewhere. */
export function labelOfField(name: string): Wording {
  const asked = declarationQuestions.flatMap((item) => ('items' in item ? [...item.items] : []));
  const found = asked.find((item) => 'name' in item && item.name === name);
  if (found && 'label' in found) return found.label;
  return name === 'supervisor_user_id' ? ['Superviseur', 'Supervisor'] : ['Service', 'Department'];
}

function ExpectedDocuments() {
  const pickLocalized = usePickLocalized();
  const facilityId = useFormResult((values) => textOf(values.facilityId));
  const category = useFormResult(({ category: code }) => textOf(code) || 'GENERAL_PRACTITIONER');
  const relation = useFormResult(({ relation_type }) => textOf(relation_type) || 'EMPLOYEE');
  const expected = useQuery({
    ...expectedDocumentsProvider(facilityId, category as StaffCategory, relation as StaffRelation),
    enabled: facilityId !== '',
  });
  return (
    <AsyncContent name={pickLocalized('Pièces', 'Documents')} of={expected}>
      {(rules) => (
        <BulletList
          empty={pickLocalized('Aucune pièce configurée.', 'No document configured.')}
          lines={rules.map(({ label_fr, label_en, mandatory, legal_status, internal }) =>
            [
              `${pickLocalized(label_fr, label_en)} — ${
                mandatory
                  ? pickLocalized('obligatoire', 'mandatory')
                  : pickLocalized('facultative', 'optional')
              }`,
              legal_status === 'TO_CONFIRM' &&
                pickLocalized('(exigence légale à confirmer)', '(legal requirement to confirm)'),
              internal && pickLocalized('(règle interne)', '(internal rule)'),
            ]
              .filter(Boolean)
              .join(' '),
          )}
        />
      )}
    </AsyncContent>
  );
}
