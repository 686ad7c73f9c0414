import { type QueryClient, queryOptions, useQuery } from '@tanstack/react-query';
import type { EmergencyBoardAnswer } from '../../../contract/emergency';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../../core/backend/json_map';
import { GeoZoneRepository } from '../../core/geo/geo_zone_repository';
import type { PickLocalized } from '../../core/text/language';

/** One emergency as the dispatcher sees it; who it is about isn't told. */
export interface EmergencyBoardRow {
  eventId: string;
  status: string;
  category: string;
  zoneCode: string | null;
  locationShared: boolean;
  wave: number;
  radiusKm: number | null;
  zonesExhausted: boolean;
  waitingMinutes: number;
  alerted: number;
  declined: number;
  notes: number;
}

export function parseBoardRow(row: JsonMap): EmergencyBoardRow {
  const { requiredText, text, number, flag } = fieldsOf<EmergencyBoardAnswer>(row);
  const count = (key: Parameters<typeof number>[0]) => Math.trunc(number(key) ?? 0);
  return {
    eventId: requiredText('event_id'),
    status: requiredText('status'),
    category: requiredText('category'),
    zoneCode: text('zone_code'),
    locationShared: flag('location_shared'),
    wave: count('wave'),
    radiusKm: number('radius_km'),
    zonesExhausted: flag('zones_exhausted'),
    waitingMinutes: count('waiting_minutes'),
    alerted: count('alerted'),
    declined: count('declined'),
    notes: count('notes'),
  };
}

const pollingInterval = 30_000;

export const emergencyRegulationBoardProvider = queryOptions({
  queryKey: ['emergency_regulation_board'],
  queryFn: async () => toJsonMapList(await callAppRpc('emergency_regulation_board')).map(parseBoardRow),
  refetchInterval: pollingInterval,
  staleTime: 0,
});

/** How many notes stand there now; they are only counted, and never given out again. */
export async function countNotes(holders: QueryClient, eventId: string): Promise<number> {
  const rows = await holders.fetchQuery(emergencyRegulationBoardProvider);
  return rows.find((row) => row.eventId === eventId)?.notes ?? 0;
}

const placeProvider = (zoneCode: string | null) =>
  queryOptions({
    queryKey: ['zone_path', zoneCode],
    queryFn: () => zoneCode && GeoZoneRepository.pathOf(zoneCode),
    staleTime: Number.POSITIVE_INFINITY,
  });

/** The names of the place; its code says little to most. */
export const usePlaceOf = ({ zoneCode }: EmergencyBoardRow) => useQuery(placeProvider(zoneCode)).data;

/** A number stays beside its word. */
const unbroken = (text: string) => text.replaceAll(/(?<![·,]) /g, '\u00a0');

/** How long an emergency has waited, and how far the search has got. */
export function describeSearch(pickLocalized: PickLocalized, row: EmergencyBoardRow): string {
  const { waitingMinutes, wave, radiusKm, alerted, declined } = row;
  const radius = radiusKm == null ? '—' : radiusKm.toFixed();
  return [
    unbroken(pickLocalized(`attente ${waitingMinutes} min`, `waiting ${waitingMinutes} min`)),
    row.zoneCode,
    row.locationShared
      ? unbroken(pickLocalized(`vague ${wave} · ${radius} km`, `wave ${wave} · ${radius} km`))
      : pickLocalized('position non partagée', 'location not shared'),
    unbroken(
      pickLocalized(`${alerted} alertés, ${declined} refus`, `${alerted} alerted, ${declined} declined`),
    ),
    row.zonesExhausted && pickLocalized('zones épuisées', 'zones exhausted'),
  ]
    .filter(Boolean)
    .join(' · ');
}
