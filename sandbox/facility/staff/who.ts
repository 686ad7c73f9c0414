import type { DuplicateRow, StaffCategory } from '../../../contract/facility/staff';
import type { Tables } from '../../tables';
import { isOpen, linkedUserOf } from './engagement';
import type { StaffDeclaration } from './tables';

type Declaration = Readonly<StaffDeclaration>;

export const nameOf = ({ last_name, middle_name, first_name }: Declaration): string =>
  [last_name, middle_name, first_name].filter(Boolean).join(' ');

const professions: Partial<Record<StaffCategory, string[]>> = {
  GENERAL_PRACTITIONER: ['DOCTOR'],
  SPECIALIST: ['DOCTOR'],
  NURSE: ['NURSE'],
  MIDWIFE: ['MIDWIFE'],
  LAB: ['BIOLOGIST', 'LAB_TECHNICIAN'],
  PHARMACIST: ['PHARMACIST'],
  TECHNICIAN: ['PARAMEDIC'],
};

/** The one verified account with the same number and profession. */
export function suggestedUserOf({ professionals }: Tables, declaration: Declaration): string | null {
  const number = declaration.professional_number.toLowerCase();
  if (number === '') return null;
  const found = professionals.where(
    ({ status, profession, licenseNumber }) =>
      status === 'VERIFIED' &&
      professions[declaration.category]?.includes(profession) === true &&
      licenseNumber?.toLowerCase() === number,
  );
  return found.length === 1 ? (found[0]?.id ?? null) : null;
}

const accountOf = (tables: Tables, declaration: Declaration): string | null =>
  linkedUserOf(tables, declaration) ?? suggestedUserOf(tables, declaration);

function likeness(tables: Tables, one: Declaration, other: Declaration): DuplicateRow['reason'] | null {
  const account = accountOf(tables, one);
  if (account !== null && account === linkedUserOf(tables, other)) return 'SAME_ACCOUNT';
  const number = one.professional_number.toLowerCase();
  if (number !== '' && number === other.professional_number.toLowerCase()) return 'SAME_NUMBER';
  const isSameName = nameOf(one).toLowerCase() === nameOf(other).toLowerCase();
  return isSameName && one.birth_date !== null && one.birth_date === other.birth_date ? 'SAME_NAME' : null;
}

/** Other declarations at the facility that may be about the same person. */
export const duplicatesOf = (tables: Tables, declaration: Declaration): DuplicateRow[] =>
  tables.staffDeclarations.all().flatMap((other) => {
    const isCompared =
      other.id !== declaration.id && other.organisationId === declaration.organisationId && isOpen(other);
    const reason = isCompared ? likeness(tables, declaration, other) : null;
    return reason ? [{ name: nameOf(other), reference: other.reference, reason }] : [];
  });
