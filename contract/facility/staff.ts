import type { DocumentRuleChanges, ExpectedDocumentRow, StaffRequirement } from './staff_rules';

/** Who works or trains at a facility: declared by it, with her papers, and known to the platform by her account. */

export interface StaffProcedures {
  staff_register: {
    params: {
      p_org: string;
      p_status: StaffFilter | null;
      p_category: StaffCategory | null;
      p_query: string | null;
      /** Trainees alone; everybody when null. */
      p_training: true | null;
    };
    answer: StaffRegisterRow[];
  };
  save_staff_declaration: {
    params: { p_org: string; p_id: string | null; p: StaffDeclarationFields };
    answer: { id: string; duplicates: DuplicateRow[] | null };
  };
  facility_staff_requirements: { params: { p_org: string }; answer: StaffRequirement[] };
  staff_requirements_for: {
    params: { p_org: string; p_category: StaffCategory; p_relation: StaffRelation };
    answer: ExpectedDocumentRow[];
  };
  save_staff_requirement: {
    params: { p_org: string; p_id: string | null; p: DocumentRuleChanges };
    answer: null;
  };
}

export type StaffCategory =
  | 'GENERAL_PRACTITIONER'
  | 'SPECIALIST'
  | 'NURSE'
  | 'MIDWIFE'
  | 'LAB'
  | 'PHARMACIST'
  | 'TECHNICIAN'
  | 'INTERN'
  | 'RESIDENT'
  | 'TRAINEE'
  | 'ADMIN'
  | 'OTHER';

export type StaffRelation =
  'EMPLOYEE' | 'CONTRACTOR' | 'TRAINEE' | 'INTERN' | 'RESIDENT' | 'VOLUNTEER' | 'OTHER';

export type StaffStatus =
  | 'DRAFT'
  | 'INCOMPLETE'
  | 'SUBMITTED'
  | 'UNDER_REVIEW'
  | 'INFO_REQUESTED'
  | 'APPROVED'
  | 'REJECTED'
  | 'SUSPENDED'
  | 'ENDED';

/** "OPEN" is whatever the facility still has to complete, "PENDING" what waits to be reviewed, also a single paper. */
export type StaffFilter = 'OPEN' | 'PENDING' | 'APPROVED' | 'SUSPENDED' | 'ENDED' | 'REJECTED';

/** The declarations that each filter of the register shows by their status. */
export const staffStatusesByFilter: Record<StaffFilter, readonly StaffStatus[]> = {
  OPEN: ['DRAFT', 'INCOMPLETE', 'INFO_REQUESTED'],
  PENDING: ['SUBMITTED', 'UNDER_REVIEW'],
  APPROVED: ['APPROVED'],
  SUSPENDED: ['SUSPENDED'],
  ENDED: ['ENDED'],
  REJECTED: ['REJECTED'],
};

/** How many days before its end a traineeship is spoken of, and how many before its end another engagement. */
export const traineeNotice = 14;
export const renewalNotice = 30;

/** For how many days after its end an engagement still opens what it did, so that a late renewal locks nobody out. */
export const renewalGrace = 7;

/** Nobody has decided on these yet. */
export const undecidedStaffStatuses = [...staffStatusesByFilter.OPEN, ...staffStatusesByFilter.PENDING];

/** Whoever is one of these, by category or by contract, learns there. */
export const learningRelations = ['INTERN', 'RESIDENT', 'TRAINEE'] satisfies (StaffCategory &
  StaffRelation)[];

export const isTraining = (category: unknown, relation: unknown): boolean =>
  learningRelations.some((each) => each === category || each === relation);

export interface StaffRegisterRow {
  id: string;
  name: string;
  status: StaffStatus;
  category: StaffCategory;
  department: string | null;
  supervisor: string | null;
  ends_on: string | null;
  missing_documents: number | null;
  in_training: boolean;
  clinical_access: boolean;
}

/** Texts that aren't known are empty. */
export interface StaffDeclarationFields {
  last_name: string;
  middle_name: string;
  first_name: string;
  phone: string;
  email: string;
  specialty: string;
  professional_number: string;
  function_title: string;
  category_other: string;
  training_institution: string;
  training_program: string;
  training_objectives: string;
  category: StaffCategory;
  relation_type: StaffRelation;
  department_id: string | null;
  supervisor_user_id: string | null;
  starts_on: string | null;
  ends_on: string | null;
  birth_date: string | null;
}

/** Another declaration at the same facility that may be about the same person. */
export interface DuplicateRow {
  name: string;
  reference: string;
  reason: 'SAME_ACCOUNT' | 'SAME_NUMBER' | 'SAME_NAME';
}
