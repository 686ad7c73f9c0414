import type { EducationRow, EducationEntry as KeptEntry } from '../../../../contract/dossier/professional';
import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import type { EducationCatalog, TrainingField } from '../../../core/reference/education_catalog';
import type { Wording } from '../../../core/text/wording';

/** Something that a professional has learned; what isn't in the catalogue is told in her own words. */
export type EducationEntry = KeptEntry &
  Partial<Pick<EducationRow, 'status' | 'institution' | 'unit' | 'field' | 'diploma'>>;

/** The code of every field and diploma that isn't in the catalogue. */
export const otherCode = 'OTHER';

const findByCode = <Item extends { code: string }>(items: readonly Item[] | undefined, code: unknown) =>
  items?.find((item) => item.code === code);

/** The entry in one line: the diploma, the field, the school and the year. */
export function educationSummary(
  text: (wording: Wording) => string,
  entry: EducationEntry,
  catalog: EducationCatalog | undefined,
): string {
  const nameOf = (items: readonly TrainingField[] | undefined, code: unknown, ownWords: unknown) => {
    const listed = findByCode(items, code);
    return listed && !(code === otherCode && ownWords) ? text(listed.name) : ownWords;
  };
  const institution = findByCode(catalog?.institutions, entry.institution_code);
  return [
    nameOf(catalog?.diplomas, entry.diploma_code, entry.diploma_other) || entry.diploma,
    nameOf(catalog?.fields, entry.field_code, entry.field_other) || entry.field,
    institution?.name || entry.institution_other || entry.institution,
    findByCode(institution?.units, entry.unit_code)?.name || entry.unit_other || entry.unit,
    entry.year,
  ]
    .map((part) => textOf(part).trim())
    .filter(Boolean)
    .join(' · ');
}

/** What can be chosen, given what has been chosen so far. */
export function choicesFor(values: JsonMap, { institutions, fields, diplomas }: EducationCatalog) {
  const isUnlisted = values.is_unlisted === true || institutions.length === 0;
  const institution = isUnlisted ? undefined : findByCode(institutions, values.institution_code);
  const unit = findByCode(institution?.units, values.unit_code);
  const taught = fields.filter(({ code }) => !unit?.fields.length || unit.fields.includes(code));
  const field = findByCode(taught, values.field_code);
  const awarded = diplomas.filter((diploma) => !field || diploma.fields.includes(field.code));
  return {
    isUnlisted,
    institution,
    unit,
    field,
    diploma: findByCode(awarded, values.diploma_code),
    fields: taught,
    diplomas: awarded,
  };
}

/** The entry as it is kept. Whatever the operator had said of it no longer holds. */
export function filledInEntry(values: JsonMap, catalog: EducationCatalog): EducationEntry {
  const { isUnlisted, institution, unit, field, diploma } = choicesFor(values, catalog);
  const written = (name: string, isAsked = true) => (isAsked && textOf(values[name]).trim()) || undefined;
  return {
    id: written('id'),
    country: textOf(values.country),
    institution_code: institution?.code,
    institution_other: written('institution_other', isUnlisted),
    unit_code: unit?.code,
    unit_other: written('unit_other', !unit),
    field_code: field?.code ?? null,
    field_other: written('field_other', field?.code === otherCode),
    diploma_code: diploma?.code ?? null,
    diploma_other: written('diploma_other', diploma?.code === otherCode),
    year: Number(values.year),
    diploma_number: written('diploma_number'),
    missing_details: written('missing_details'),
  };
}
