import type { MembershipStatus } from './memberships';
import type { ServiceCategory } from './plans';

/** What fewer people have spent isn't shown by category: it would tell their employer of their care. */
export const fewestToShow = 5;

/** How an insurer covers the employees of a company. */
export interface EmployerProcedures {
  insurer_employer_programs: { params: { p_org: string }; answer: InsurerProgrammeRow[] | null };
  create_employer_program: {
    params: { p_org: string; p: { employer_name: string; premium_terms: string } };
    answer: null;
  };
  /** For the insurer and the company's manager: no invoice, and no care by person. */
  employer_program_view: { params: { p_program: string }; answer: ProgrammeViewRow };
  /** One employee for each `employee_ref`; without a status hers stays as it is. */
  upsert_program_employee: {
    params: {
      p_program: string;
      p: { employee_ref: string; full_name: string; dependants: number; status?: 'LEFT' };
    };
    answer: null;
  };
  /** Those that the signed-in person manages for her company. */
  my_employer_programs: { answer: ManagedProgrammeRow[] | null };
}

export interface InsurerProgrammeRow {
  id: string;
  employer_name: string;
  status: string;
  employees: number;
}

export interface ManagedProgrammeRow {
  id: string;
  employer_name: string;
  insurer: string;
  status: string;
}

export interface ProgrammeViewRow {
  program: { employer_name: string; insurer: string; premium_terms: string | null };
  /** Whoever has left counts in none of them. */
  totals: {
    employees: number | null;
    covered: number | null;
    dependants_declared: number | null;
    expiring_30_days: number | null;
  } | null;
  /** What the insurer pays of this year's care. */
  spending_by_category:
    | { category: ServiceCategory; insurer_minor: number | null; currency: string | null }[]
    | null;
  employees: ProgrammeEmployeeRow[] | null;
}

export type EmployeeStatus = 'ACTIVE' | 'LEFT';

export interface ProgrammeEmployeeRow {
  employee_ref: string;
  full_name: string;
  status: EmployeeStatus | null;
  coverage_status: MembershipStatus | null;
  valid_until: string | null;
  dependants: number;
}
