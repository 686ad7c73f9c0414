import type { Organisation, Professional } from '../../account/provider_tables';
import type { Tables } from '../../tables';

type Details = Readonly<Record<string, unknown>>;

const isEmpty = (value: unknown): boolean => String(value ?? '').trim() === '';
const emptyAmong = (details: Details, names: string[]): string[] =>
  names.filter((name) => isEmpty(details[name]));

/** What the team needs to know of a profession, beyond what it asks of everybody. */
const ofProfession = new Map(
  Object.entries({
    DOCTOR: ['license_number', 'education'],
    NURSE: ['license_number', 'education', 'diploma_level'],
    MIDWIFE: ['education'],
    PARAMEDIC: ['dispatch_phone'],
  }),
);

/** What a professional still has to fill in before the application can be checked. */
export function missingOfProfessional(tables: Tables, professional: Readonly<Professional>): string[] {
  const { id, profession, licenseNumber, details } = professional;
  const career = tables.careers.get(id);
  const hasWorkplace =
    (career?.otherWorkplaces.length ?? 0) > 0 ||
    tables.affiliations.find(({ userId, status }) => userId === id && status !== 'ENDED') !== undefined;
  const known = {
    ...details,
    license_number: licenseNumber,
    education: career?.education.length || null,
    affiliation: hasWorkplace || null,
  };
  return emptyAmong(known, ['date_of_birth', 'affiliation', ...(ofProfession.get(profession) ?? [])]);
}

const ofType: Partial<Record<Organisation['type'], string[]>> = {
  HOSPITAL: ['facility_type', 'medical_director'],
  CLINIC: ['facility_type', 'medical_director'],
  HEALTH_CENTER: ['facility_type', 'medical_director'],
  PHARMACY: ['responsible_pharmacist'],
  LABORATORY: ['lab_type', 'responsible_biologist'],
  AMBULANCE_SERVICE: ['dispatch_phone'],
  INSURANCE: ['claims_contact'],
  MUTUAL: ['claims_contact'],
};

/** The same for an organisation. */
export function missingOfOrganisation(
  { organisationContacts }: Tables,
  { id, type, details }: Readonly<Organisation>,
): string[] {
  const personAs = (role: string) =>
    organisationContacts.find((contact) => contact.organisationId === id && contact.role === role)?.lastName;
  const known = {
    ...details,
    manager: personAs('MANAGER') ?? details.manager_name,
    medical_director: personAs('MEDICAL_DIRECTOR') ?? details.medical_director,
  };
  const asked = ['ownership', 'authorization_number', 'authorization_authority', 'manager'];
  if (details.facility_type === 'OTHER') asked.push('facility_type_other');
  return emptyAmong(known, [...asked, ...(ofType[type] ?? [])]);
}
