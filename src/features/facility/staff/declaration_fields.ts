import { isTraining, type StaffDeclarationFields } from '../../../../contract/facility/staff';

const empty: StaffDeclarationFields = {
  last_name: '',
  middle_name: '',
  first_name: '',
  phone: '',
  email: '',
  specialty: '',
  professional_number: '',
  function_title: '',
  category_other: '',
  training_institution: '',
  training_program: '',
  training_objectives: '',
  category: 'GENERAL_PRACTITIONER',
  relation_type: 'EMPLOYEE',
  department_id: null,
  supervisor_user_id: null,
  starts_on: null,
  ends_on: null,
  birth_date: null,
};

type Field = keyof StaffDeclarationFields;
const fields = Object.keys(empty) as Field[];

/** Builds a declaration field by field. */
const each = (answerTo: (field: Field) => unknown): StaffDeclarationFields =>
  Object.fromEntries(fields.map((field) => [field, answerTo(field)])) as unknown as StaffDeclarationFields;

/** What the form begins with: a declaration that exists, or a new one. */
export const fieldsOf = (known: Partial<StaffDeclarationFields>): StaffDeclarationFields =>
  each((field) => known[field] ?? empty[field]);

/** What the form asks only of some; elsewhere it leaves the answers as they are. */
const askedWhen: Partial<Record<Field, (answers: StaffDeclarationFields) => boolean>> = {
  category_other: ({ category }) => category === 'OTHER',
  specialty: ({ category }) => category === 'SPECIALIST',
};
for (const field of fields.filter((name) => /^(training|supervisor)/.test(name))) {
  askedWhen[field] = ({ category, relation_type }) => isTraining(category, relation_type);
}

/** What the form has been filled in with; what it didn't ask stays as it was. */
export const typedFields = (
  answers: StaffDeclarationFields,
  opened: StaffDeclarationFields,
): StaffDeclarationFields =>
  each((field) => (askedWhen[field]?.(answers) === false ? opened[field] : answers[field]));
