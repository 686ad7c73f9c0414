import type { ReferenceTables } from '../../contract/reference';
import type { Views } from '../engine/implementation';
import { specialties } from './specialties';
import { diplomaTypes, trainingFields } from './training';
import { trainingInstitutions } from './training_institutions';

/** The highest number comes first, so that a list keeps its order. */
const inOrder = <Named extends { code: string; fr: string; en: string }>(list: Iterable<Named>) =>
  [...list].map(({ code, fr, en, ...rest }, index) => ({
    code,
    name_fr: fr,
    name_en: en,
    sort: -index,
    active: true,
    ...rest,
  }));

export const referenceViews: Views<ReferenceTables> = {
  specialties: () => inOrder(specialties.values()).map(({ areas: _areas, ...row }) => row),
  specialty_areas: () =>
    [...specialties.values()].flatMap(({ code, areas }) =>
      inOrder(areas).map((row) => ({ ...row, specialty_code: code })),
    ),
  training_fields: () => inOrder(trainingFields),
  diploma_types: () => inOrder(diplomaTypes),
  training_institutions: () =>
    trainingInstitutions.map(({ units: _units, ...row }) => ({ ...row, country: 'CD', active: true })),
  training_units: () =>
    trainingInstitutions.flatMap(({ code, units }) =>
      units.map((unit) => ({ ...unit, institution_code: code, active: true })),
    ),
};
