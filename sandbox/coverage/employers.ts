import type { EmployerProcedures } from '../../contract/coverage/employers';
import { planCurrency } from '../../contract/coverage/plans';
import { putFirst } from '../../src/core/state/put_first';
import type { Caller } from '../engine/caller';
import { addDays } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { plainText } from '../geo/zones/plain_text';
import type { Tables } from '../tables';
import { billedCare } from './billed_care';
import { isCoveredOn } from './cover';
import { employersSpending } from './employer_spending';
import { mustInsureFor } from './organisations';
import type { EmployerProgramme, Membership, ProgrammeEmployee } from './tables';

/** The insurer's and the company's manager's, and nobody else's. */
function mustOpen(caller: Caller, tables: Tables, programmeId: string): Readonly<EmployerProgramme> {
  const programme = tables.employerProgrammes.mustGet(programmeId);
  const isManager = programme.managerUserId !== null && programme.managerUserId === caller.userId;
  if (!isManager) mustInsureFor(caller, tables, programme.organisationId);
  return programme;
}

const legalForms = /\b(sarl|sarlu|sa|sas|sasu|sprl|scs|snc|asbl|ets|etablissements?)\b/g;

/** A company as people write it: without accents, points and its legal form. */
export const companyIn = (written: string): string =>
  plainText(plainText(written.replaceAll('.', '')).replace(legalForms, ' '));

/** A person as people write her: first names first or last. */
const personIn = (written: string): string => plainText(written).split(' ').sort().join(' ');

/** A member counts as an employee once she herself has named the company; a name alone would tell of anybody. */
function membershipOf(
  tables: Tables,
  { organisationId, employerName }: EmployerProgramme,
  employee: ProgrammeEmployee,
): Readonly<Membership> | undefined {
  const known = tables.insuranceMemberships.get(employee.membershipId);
  if (known) return known;
  const found = tables.insuranceMemberships.where(
    ({ organisationId: insurerId, form, patientId }) =>
      insurerId === organisationId &&
      companyIn(form?.employer ?? '') === companyIn(employerName) &&
      personIn(tables.patients.mustGet(patientId).fullName) === personIn(employee.fullName),
  );
  return found.find(({ status }) => status === 'ACTIVE') ?? found.at(-1);
}

const employeesOf = ({ programmeEmployees }: Tables, programmeId: string) =>
  programmeEmployees.where((employee) => employee.programmeId === programmeId);

const isThere = ({ status }: ProgrammeEmployee) => status !== 'LEFT';

/** Whoever has left is no longer her company's business; her insurer has to see that she is still covered. */
export function programmeView(world: World, programme: EmployerProgramme, isForInsurer: boolean) {
  const { tables, clock } = world;
  const today = clock.today();
  const employees = employeesOf(tables, programme.id).map((employee) => ({
    ...employee,
    membership: membershipOf(tables, programme, employee),
  }));
  const present = employees.filter(isThere);
  // Whoever has left stands last, unless her insurer goes on paying for her.
  const isStillCovered = (employee: (typeof employees)[number]) =>
    isForInsurer && !isThere(employee) && employee.membership?.status === 'ACTIVE';
  const inOrder = putFirst(putFirst(employees, isThere), isStillCovered);
  const covered = present.flatMap(({ membership }) =>
    membership && isCoveredOn(membership, today) ? membership : [],
  );
  // What members had paid themselves is spent as well.
  const paidBack = tables.insuranceClaims.all().map(({ claimedMinor, approvedMinor, ...claim }) => ({
    ...claim,
    lines: [
      { ...claim, billedMinor: claimedMinor, recognisedMinor: approvedMinor, insurerMinor: approvedMinor },
    ],
  }));
  return {
    program: {
      employer_name: programme.employerName,
      insurer: tables.organisations.mustGet(programme.organisationId).legalName,
      premium_terms: programme.premiumTerms || null,
    },
    totals: {
      employees: present.length,
      covered: covered.length,
      dependants_declared: present.reduce((total, { dependants }) => total + dependants, 0),
      expiring_30_days: covered.filter(({ endDate }) => endDate !== null && endDate <= addDays(today, 30))
        .length,
    },
    spending_by_category: employersSpending(
      [...billedCare(world), ...paidBack],
      employees.map((each) => ({ ...each, membershipId: each.membership?.id })),
      today.slice(0, 4),
    ).map(([category, insurer_minor]) => ({ category, insurer_minor, currency: planCurrency })),
    employees: inOrder.map((employee) => {
      const { ref, fullName, status, dependants } = employee;
      const membership = isForInsurer || isThere(employee) ? employee.membership : undefined;
      return {
        employee_ref: ref,
        full_name: fullName,
        status,
        coverage_status: membership?.status ?? null,
        valid_until: membership?.endDate ?? null,
        dependants,
      };
    }),
  };
}

export const employerProcedures: Implementation<EmployerProcedures> = {
  insurer_employer_programs({ p_org }, caller, tables) {
    mustInsureFor(caller, tables, p_org);
    return tables.employerProgrammes
      .where(({ organisationId }) => organisationId === p_org)
      .reverse()
      .map(({ id, employerName, status }) => ({
        id,
        employer_name: employerName,
        status,
        employees: employeesOf(tables, id).filter(isThere).length,
      }));
  },

  create_employer_program({ p_org, p }, caller, tables, { clock }) {
    mustInsureFor(caller, tables, p_org);
    const employerName = p.employer_name.trim();
    if (!employerName) throw new Refusal('FIELDS_MISSING');
    tables.employerProgrammes.insert({
      organisationId: p_org,
      employerName,
      premiumTerms: p.premium_terms.trim(),
      managerUserId: null,
      status: 'ACTIVE',
      createdAt: clock.now(),
    });
    return null;
  },

  employer_program_view({ p_program }, caller, tables, world) {
    const programme = mustOpen(caller, tables, p_program);
    return programmeView(world, programme, programme.managerUserId !== caller.userId);
  },

  upsert_program_employee({ p_program, p }, caller, tables, { clock }) {
    mustOpen(caller, tables, p_program);
    const [ref, fullName] = [p.employee_ref.trim(), p.full_name.trim()];
    const { dependants } = p;
    if (!ref || !fullName || !Number.isInteger(dependants) || dependants < 0)
      throw new Refusal('FIELDS_MISSING');
    const known = employeesOf(tables, p_program).find((employee) => employee.ref === ref);
    if (known) {
      const status = p.status ?? known.status;
      const leftOn = status === 'LEFT' ? (known.leftOn ?? clock.today()) : null;
      tables.programmeEmployees.update(known.id, { fullName, dependants, status, leftOn });
    } else {
      const status = p.status ?? 'ACTIVE';
      tables.programmeEmployees.insert({
        programmeId: p_program,
        ref,
        fullName,
        dependants,
        status,
        addedOn: clock.today(),
        leftOn: null,
        membershipId: null,
      });
    }
    return null;
  },

  my_employer_programs(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return tables.employerProgrammes
      .where(({ managerUserId }) => managerUserId === userId)
      .map(({ id, employerName, organisationId, status }) => ({
        id,
        employer_name: employerName,
        insurer: tables.organisations.mustGet(organisationId).legalName,
        status,
      }));
  },
};
