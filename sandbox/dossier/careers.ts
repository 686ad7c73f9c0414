import { randomUUID } from 'node:crypto';
import {
  type EducationEntry,
  firstWorkingYear,
  type ProfessionalExtras,
  type ProfessionalExtrasParams,
  type SpecialtyEntry,
  type WorkplaceParams,
  type WorkplaceRow,
} from '../../contract/dossier/professional';
import { askToConfirmWork } from '../account/managers';
import { personCode } from '../account/person_code';
import type { Affiliation, Professional } from '../account/provider_tables';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { leaveWork } from '../permissions/leave_work';
import { cityOf } from '../reference/facility_search';
import { diplomaTypes, trainingFields } from '../reference/training';
import { trainingInstitutions } from '../reference/training_institutions';
import type { Tables } from '../tables';
import type { Career, Education } from './tables';

const newCareer = (id: string): Career => ({
  id,
  practiceStartDate: null,
  practiceStartYear: null,
  specialties: [],
  education: [],
  otherWorkplaces: [],
  mainWorkplace: null,
});

/** Facilities of which the professional says that she works there, whether or not they agree yet. */
const ownAffiliations = ({ affiliations }: Tables, userId: string): Readonly<Affiliation>[] =>
  affiliations.where(
    (each) =>
      each.userId === userId &&
      (each.status === 'CONFIRMED' || (each.status === 'PENDING' && each.initiatedBy === 'PROFESSIONAL')),
  );

export function careerRow(
  tables: Tables,
  professional: Readonly<Professional>,
  language: 'fr' | 'en',
): ProfessionalExtras {
  const { id, profession, licenseNumber, status, specialtyCode } = professional;
  const career = tables.careers.get(id) ?? newCareer(id);
  const known: SpecialtyEntry[] = specialtyCode ? [{ code: specialtyCode, is_primary: true, areas: [] }] : [];
  const specialties = career.specialties.length > 0 ? career.specialties : known;
  return {
    profession,
    license_number: licenseNumber,
    license_verified: status === 'VERIFIED' && licenseNumber !== null,
    tuvela_number: personCode(id),
    practice_start_date: career.practiceStartDate,
    practice_start_year: career.practiceStartYear,
    specialties: specialties.map((entry) => ({ complementary: null, ...entry })),
    education: career.education.map((entry) => ({ ...ownWords, ...entry, ...namesIn(entry, language) })),
    affiliations: workplaceRows(tables, career),
  };
}

/** What an entry of the catalogue leaves out. */
const ownWords = {
  field_other: null,
  diploma_other: null,
  institution_code: null,
  institution_other: null,
  unit_code: null,
  unit_other: null,
  diploma_number: null,
  missing_details: null,
};

function namesIn(entry: EducationEntry, language: 'fr' | 'en') {
  const institution = trainingInstitutions.find(({ code }) => code === entry.institution_code);
  const unit = institution?.units.find(({ code }) => code === entry.unit_code);
  const nameOf = (list: { code: string; fr: string; en: string }[], code: string | null) =>
    list.find((each) => each.code === code)?.[language];
  return {
    institution: entry.institution_other ?? institution?.name ?? null,
    unit: entry.unit_other ?? unit?.name ?? null,
    field: entry.field_other ?? nameOf(trainingFields, entry.field_code) ?? null,
    diploma: entry.diploma_other ?? nameOf(diplomaTypes, entry.diploma_code) ?? null,
  };
}

function workplaceRows(tables: Tables, { id, otherWorkplaces, mainWorkplace }: Career): WorkplaceRow[] {
  const listed = ownAffiliations(tables, id).map(({ organisationId, status }) => {
    const organisation = tables.organisations.get(organisationId);
    return {
      org_id: organisationId,
      name: organisation?.legalName ?? '',
      type: organisation?.type ?? null,
      city: cityOf(organisation?.zoneCode ?? null),
      other_name: null,
      other_city: null,
      other_type: null,
      member_number: null,
      is_primary: mainWorkplace === organisationId,
      status,
    };
  });
  const others = otherWorkplaces.map(({ name, city, type, memberNumber }) => ({
    org_id: null,
    name,
    type,
    city,
    other_name: name,
    other_city: city,
    other_type: type,
    member_number: memberNumber,
    is_primary: mainWorkplace === name,
    status: null,
  }));
  return [...listed, ...others];
}

/** What the professional has told anew; the rest stays as it was. */
export function saveCareer(
  world: World,
  professional: Readonly<Professional>,
  sent: ProfessionalExtrasParams,
) {
  const { tables, clock } = world;
  const { id } = professional;
  const career = { ...(tables.careers.get(id) ?? newCareer(id)) };
  if (sent.practice_start_date !== undefined || sent.practice_start_year !== undefined) {
    career.practiceStartDate = sent.practice_start_date ?? null;
    career.practiceStartYear = sent.practice_start_year ?? null;
    const start = career.practiceStartDate ?? career.practiceStartYear?.toString();
    if (start && (start > clock.latestToday() || start < String(firstWorkingYear)))
      throw new Refusal('PRACTICE_START_INVALID');
  }
  if (sent.affiliations) Object.assign(career, saveWorkplaces(world, id, sent.affiliations));
  if (sent.specialties) {
    career.specialties = sent.specialties;
    saveMainSpecialty(tables, professional, sent.specialties);
  }
  if (sent.education) career.education = mergeEducation(career.education, sent.education, clock.today());
  if (tables.careers.get(id)) tables.careers.update(id, career);
  else tables.careers.insert(career);
}

function saveMainSpecialty(
  { professionals }: Tables,
  { id, status, specialtyCode }: Readonly<Professional>,
  specialties: SpecialtyEntry[],
): void {
  const main = specialties.find((specialty) => specialty.is_primary)?.code;
  if (!main) throw new Refusal('SPECIALTY_REQUIRED');
  if (status === 'VERIFIED' && specialtyCode && main !== specialtyCode) {
    throw new Refusal('PRIMARY_SPECIALTY_LOCKED_AFTER_VERIFICATION');
  }
  professionals.update(id, { specialtyCode: main });
}

/** An entry that the operator's team has verified is never sent, and stays; a changed one is checked anew. */
function mergeEducation(known: Education[], sent: EducationEntry[], today: string): Education[] {
  const merged = sent.map((entry): Education => {
    const diploma = diplomaTypes.find(({ code }) => code === entry.diploma_code);
    if (diploma && entry.field_code && !diploma.fields.includes(entry.field_code)) {
      throw new Refusal('DIPLOMA_NOT_FOR_FIELD');
    }
    const year = String(entry.year ?? '');
    if (year < String(firstWorkingYear) || year > today.slice(0, 4))
      throw new Refusal('DIPLOMA_YEAR_INVALID');
    const before = known.find(({ id }) => id === entry.id);
    const isUnchanged = before?.diploma_code === entry.diploma_code && before.year === entry.year;
    return {
      ...entry,
      id: before?.id ?? randomUUID(),
      status: isUnchanged ? before.status : null,
    };
  });
  return [...known.filter(({ status }) => status === 'VERIFIED'), ...merged];
}

function saveWorkplaces(
  world: World,
  userId: string,
  workplaces: WorkplaceParams[],
): Pick<Career, 'otherWorkplaces' | 'mainWorkplace'> {
  const { tables, clock } = world;
  if (workplaces.length === 0) throw new Refusal('AFFILIATION_REQUIRED');
  const [main, ...more] = workplaces.filter((workplace) => workplace.is_primary);
  if (!main || more.length > 0) throw new Refusal('ONE_PRIMARY_AFFILIATION');

  const before = ownAffiliations(tables, userId);
  for (const work of before) {
    if (workplaces.some(({ org_id }) => org_id === work.organisationId)) continue;
    tables.affiliations.update(work.id, { status: 'ENDED' });
    leaveWork(world, work);
  }
  for (const { org_id: organisationId } of workplaces) {
    if (!organisationId || before.some((each) => each.organisationId === organisationId)) continue;
    tables.affiliations.insert({
      organisationId,
      userId,
      departmentId: null,
      functionTitle: null,
      isManager: false,
      status: 'PENDING',
      initiatedBy: 'PROFESSIONAL',
      createdAt: clock.now(),
    });
    askToConfirmWork(world, organisationId);
  }
  return {
    mainWorkplace: main.org_id ?? main.other_name ?? null,
    otherWorkplaces: workplaces
      .filter(({ org_id }) => !org_id)
      .map(({ other_name, other_city, other_type, member_number }) => ({
        name: other_name ?? '',
        city: other_city ?? null,
        type: other_type ?? null,
        memberNumber: member_number ?? null,
      })),
  };
}
