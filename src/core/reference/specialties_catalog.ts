import { queryOptions } from '@tanstack/react-query';
import { readBackendClient } from '../backend/backend';
import type { Wording } from '../text/wording';

export interface Specialty {
  code: string;
  name: Wording;
  areas: SpecialtyArea[];
}

export interface SpecialtyArea {
  code: string;
  name: Wording;
  /** An official title, not only an interest. */
  recognized: boolean;
}

const lastFirst = { ascending: false, nullsFirst: false };

async function loadSpecialtiesCatalog(): Promise<Specialty[]> {
  const { rest } = await readBackendClient();
  const [specialties, areas] = await Promise.all([
    rest
      .from('specialties')
      .select('code, name_fr, name_en, sort')
      .eq('active', true)
      .order('sort', lastFirst)
      .order('name_fr', lastFirst)
      .throwOnError(),
    rest
      .from('specialty_areas')
      .select('code, specialty_code, name_fr, name_en, sort, recognized')
      .eq('active', true)
      .order('sort', lastFirst)
      .order('name_fr', lastFirst)
      .throwOnError(),
  ]);
  return specialties.data.map(({ code, name_fr, name_en }) => ({
    code,
    name: [name_fr, name_en],
    areas: areas.data
      .filter(({ specialty_code }) => specialty_code === code)
      .map((area) => ({ code: area.code, name: [area.name_fr, area.name_en], recognized: area.recognized })),
  }));
}

/** The medical specialties in the order in which they are offered. */
export const specialtiesCatalogProvider = queryOptions({
  queryKey: ['specialties_catalog'],
  queryFn: loadSpecialtiesCatalog,
  staleTime: Number.POSITIVE_INFINITY,
});
