import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../backend/backend';
import type { Wording } from '../text/wording';

/** What a professional can have learned, and where. */
export interface EducationCatalog {
  fields: TrainingField[];
  diplomas: DiplomaType[];
  institutions: TrainingInstitution[];
}

export interface TrainingField {
  code: string;
  name: Wording;
}

export interface DiplomaType extends TrainingField {
  /** In which fields it is awarded. */
  fields: string[];
}

export interface TrainingInstitution {
  code: string;
  name: string;
  acronym: string | null;
  city: string | null;
  /** "OFFICIAL" when an official source names it. */
  status: string;
  /** Its faculties, schools and sections. */
  units: TrainingUnit[];
}

export interface TrainingUnit {
  code: string;
  name: string;
  /** What is taught there; anything when it is empty. */
  fields: string[];
}

const lastFirst = { ascending: false, nullsFirst: false };

async function loadEducationCatalog(country: string): Promise<EducationCatalog> {
  const { rest } = await readBackendClient();
  const [fields, diplomas, institutions] = await Promise.all([
    rest
      .from('training_fields')
      .select('code, name_fr, name_en')
      .eq('active', true)
      .order('sort', lastFirst)
      .throwOnError(),
    rest
      .from('diploma_types')
      .select('code, name_fr, name_en, nature, fields')
      .eq('active', true)
      .order('sort', lastFirst)
      .throwOnError(),
    rest
      .from('training_institutions')
      .select('code, name, acronym, city, kind, status')
      .eq('active', true)
      .eq('country', country)
      .order('name')
      .throwOnError(),
  ]);
  const units = await loadUnits(institutions.data.map(({ code }) => code));
  return {
    fields: fields.data.map(({ code, name_fr, name_en }) => ({ code, name: [name_fr, name_en] })),
    diplomas: diplomas.data.map(({ code, name_fr, name_en, fields: awardedIn }) => ({
      code,
      name: [name_fr, name_en],
      fields: awardedIn ?? [],
    })),
    institutions: institutions.data.map((institution) => ({
      ...institution,
      units: units.filter(({ institution_code }) => institution_code === institution.code),
    })),
  };
}

async function loadUnits(institutionCodes: string[]) {
  if (institutionCodes.length === 0) return [];
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('training_units')
    .select('code, institution_code, name, kind, fields')
    .eq('active', true)
    .in('institution_code', institutionCodes)
    .order('name')
    .throwOnError();
  return data.map((unit) => ({ ...unit, fields: unit.fields ?? [] }));
}

/** The catalogue of one country; it changes so rarely that it is read once. */
export const educationCatalogProvider = (country: string) =>
  queryOptions({
    queryKey: ['education_catalog', country],
    queryFn: () => loadEducationCatalog(country),
    staleTime: Number.POSITIVE_INFINITY,
  });
