import type {
  BedBoardRoomRow,
  BedBoardService,
  BedRow,
  BedState,
  SettableBedState,
} from '../../../../contract/facility/beds';
import { callAppRpc } from '../../../core/backend/backend';
import { vocabulary } from '../../../core/text/vocabulary';
import { facilityRead } from '../console/facility_reads';

export const bedBoardProvider = (facilityId: string) =>
  facilityRead(facilityId, 'beds', async () => (await callAppRpc('bed_board', { p_org: facilityId })) ?? []);

/** Whom a bed can be given to. */
export const currentStaysProvider = (facilityId: string) =>
  facilityRead(
    facilityId,
    'patients for beds',
    async () => (await callAppRpc('facility_stays', { p_org: facilityId, p_scope: 'CURRENT' })) ?? [],
  );

export const bedStates = vocabulary<BedState>(
  {
    AVAILABLE: ['Disponible', 'Available', 'teal'],
    OCCUPIED: ['Occupé', 'Occupied', 'red'],
    RESERVED: ['Réservé', 'Reserved', 'blue'],
    CLEANING: ['En nettoyage', 'Cleaning', 'orange'],
    UNAVAILABLE: ['Indisponible', 'Unavailable', 'grey'],
  },
  'UNAVAILABLE',
);

const settable: readonly SettableBedState[] = ['AVAILABLE', 'CLEANING', 'UNAVAILABLE'];

/** What a bed can be set to by hand; one with a patient has to be released first. */
export const nextBedStates = (state: string): readonly SettableBedState[] =>
  state === 'OCCUPIED' ? [] : settable.filter((next) => next !== state);

/** With its building: several have a room 1. */
export const roomName = ({ building, name }: Pick<BedBoardRoomRow, 'building' | 'name'>): string =>
  [building, name].filter(Boolean).join(' / ');

/** As stays and planned admissions name a bed. */
export const bedName = (room: BedBoardRoomRow, { label }: BedRow): string => `${room.name} / ${label}`;

export const bedsOf = (services: readonly BedBoardService[]): BedRow[] =>
  services.flatMap(({ rooms }) => rooms ?? []).flatMap(({ beds }) => beds ?? []);
