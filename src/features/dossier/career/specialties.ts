import type { SpecialtyEntry as ChosenSpecialty } from '../../../../contract/dossier/professional';
import type { JsonMap } from '../../../core/backend/json_map';

/** A specialty of a doctor, with what she declares about it; one that isn't chosen yet has no code. */
export type SpecialtyEntry = Partial<ChosenSpecialty>;

/** What is shown before a doctor has chosen anything. */
export const blankSpecialty = (isPrimary: boolean): SpecialtyEntry => ({ is_primary: isPrimary, areas: [] });

export const primarySpecialtyCode = (entries: readonly SpecialtyEntry[]): string | null =>
  entries.find(({ is_primary }) => is_primary === true)?.code ?? null;

/** The specialties in the form in which the backend takes them. */
export const specialtiesPayload = (entries: readonly SpecialtyEntry[]): ChosenSpecialty[] =>
  entries.flatMap(({ code, is_primary, areas, complementary }) => {
    if (!code) return [];
    const words = complementary?.trim();
    return [
      { code, is_primary: is_primary === true, areas: areas ?? [], ...(words && { complementary: words }) },
    ];
  });

/** Forms from before doctors could name several specialties hold a single code. */
export const seedPrimarySpecialty = (values: JsonMap): JsonMap =>
  values.specialty && !values.specialties
    ? { ...values, specialties: [{ ...blankSpecialty(true), code: values.specialty }] }
    : values;
