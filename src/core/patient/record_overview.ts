import { queryOptions } from '@tanstack/react-query';
import type { RecordOverviewRow } from '../../../contract/record/record';
import { callAppRpc } from '../backend/backend';
import { jsonMapOrEmpty } from '../backend/json_map';
import { alsoKept } from '../offline/kept_copy';

/** The record of the signed-in person herself, whoever she acts for. */
export const recordOverviewProvider = queryOptions({
  queryKey: ['record_overview'],
  queryFn: async (): Promise<RecordOverview> => {
    const overview = await callAppRpc('record_overview');
    jsonMapOrEmpty(overview);
    return withLists(overview);
  },
});

/** The same to be looked at, also without a network: a hospital may have none when her card is asked for. */
export const keptRecordProvider = alsoKept('record', recordOverviewProvider);

const lists = [
  'allergies',
  'conditions',
  'treatments',
  'insurance',
  'external_coverages',
  'hospitalizations',
  'covid_tests',
  'vaccinations',
  'history',
] as const;

type ListName = (typeof lists)[number];

/** A record in which every list is there, if only an empty one. */
export type RecordOverview = Omit<RecordOverviewRow, ListName> & {
  [Name in ListName]: NonNullable<RecordOverviewRow[Name]>;
};

/** What the backend has left out is as unknown as what it answers with null. */
const withLists = (overview: RecordOverviewRow): RecordOverview =>
  ({
    ...overview,
    age: overview.age ?? null,
    height_cm: overview.height_cm ?? null,
    ...Object.fromEntries(lists.map((name) => [name, overview[name] ?? []])),
  }) as RecordOverview;
