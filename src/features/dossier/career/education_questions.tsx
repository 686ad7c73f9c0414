import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { JsonMap } from '../../../core/backend/json_map';
import type { CodeOptions, FormItem, TextQuestion } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import type { EducationCatalog } from '../../../core/reference/education_catalog';
import { nationalityOptions } from '../../../core/reference/nationalities';
import type { Wording } from '../../../core/text/wording';
import { choicesFor, otherCode } from './education_entry';
import { InstitutionQuestion } from './institution_question';
import { workingYears } from './practice_start';

const shortestName = 3;

const missing: Wording = ['Champ obligatoire', 'Required'];
const noInstitution: Wording = [
  "Choisissez l'établissement (ou « ne figure pas dans la liste »).",
  'Choose the institution.',
];
const needed = { required: true, missing };

const optionsOf = (items: readonly { code: string; name: Wording }[]): CodeOptions =>
  Object.fromEntries(items.map(({ code, name }) => [code, name]));

export const countryQuestion: FormItem = {
  kind: 'select',
  name: 'country',
  label: ['Pays de formation', 'Country of study'],
  required: true,
  options: Object.fromEntries(
    Object.entries(nationalityOptions).map(([code, [french, english]]) => [
      code,
      code === 'CD' ? 'République démocratique du Congo' : [`${code} — ${french}`, `${code} — ${english}`],
    ]),
  ),
  clears: ['institution_code', 'unit_code', 'is_unlisted'],
};

const ownWords = (name: string, label: Wording): TextQuestion => ({
  kind: 'text',
  name,
  label,
  ...needed,
  check: (text) => (text.length < shortestName ? missing : null),
});

/** What is asked about an entry once the catalogue of its country is there. */
export function educationQuestions(values: JsonMap, catalog: EducationCatalog): FormItem[] {
  const { isUnlisted, institution, unit, field, diploma, fields, diplomas } = choicesFor(values, catalog);
  const units = institution?.units ?? [];
  return [
    {
      kind: 'own',
      view: (
        <InstitutionQuestion
          institutions={catalog.institutions}
          chosen={institution}
          isUnlisted={isUnlisted}
        />
      ),
      problems: (): Problems => (isUnlisted || institution ? {} : { institution_code: noInstitution }),
    },
    {
      when: () => isUnlisted,
      ...ownWords('institution_other', ["Nom de l'établissement", 'Institution name']),
    },
    {
      when: () => isUnlisted && catalog.institutions.length > 0,
      kind: 'text',
      name: 'missing_details',
      label: ['Précisions (ville, site web…) — facultatif', 'Details (city, website…) — optional'],
    },
    {
      when: () => isUnlisted,
      kind: 'note',
      text: [
        "Il sera vérifié avant d'être ajouté à la liste commune. Vous pouvez poursuivre votre inscription.",
        'It will be checked before being added to the shared list. You can continue your registration.',
      ],
    },
    {
      when: () => units.length > 0,
      kind: 'select',
      name: 'unit_code',
      label: ['Faculté, institut ou école', 'Faculty, institute or school'],
      options: {
        [otherCode]: ['Non listée / autre (préciser)', 'Not listed / other (specify)'],
        ...optionsOf(units),
      },
      assumed: otherCode,
    },
    {
      when: () => !unit,
      kind: 'text',
      name: 'unit_other',
      label: ['Faculté / école (facultatif)', 'Faculty / school (optional)'],
    },
    {
      kind: 'select',
      name: 'field_code',
      label: ['Filière ou domaine de formation', 'Field of study'],
      ...needed,
      options: optionsOf(fields),
      clears: ['diploma_code'],
    },
    {
      when: () => field?.code === otherCode,
      ...ownWords('field_other', ['Préciser la filière', 'Specify the field']),
    },
    {
      kind: 'select',
      name: 'diploma_code',
      label: ['Diplôme obtenu', 'Diploma obtained'],
      ...needed,
      options: optionsOf(diplomas),
    },
    {
      when: () => diploma?.code === otherCode,
      ...ownWords('diploma_other', ['Intitulé exact du diplôme', 'Exact diploma title']),
    },
    {
      kind: 'choice',
      name: 'year',
      label: ["Année d'obtention", 'Year obtained'],
      ...needed,
      options: workingYears(),
    },
    {
      kind: 'text',
      name: 'diploma_number',
      label: ['Numéro ou référence du diplôme (si disponible)', 'Diploma number or reference (if any)'],
    },
    {
      kind: 'note',
      icon: <IcRoundVerifiedUser />,
      text: [
        "La présence d'un établissement dans la liste ne vaut pas vérification : votre diplôme reste « déclaré » jusqu'à son contrôle. Joignez sa copie dans les documents.",
        'Being listed does not verify your diploma: it stays “declared” until checked. Attach a copy in the documents.',
      ],
    },
  ];
}
