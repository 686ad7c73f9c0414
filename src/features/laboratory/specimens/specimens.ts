import { type QueryClient, queryOptions } from '@tanstack/react-query';
import IcOutlineInventory2 from '~icons/ic/outline-inventory-2';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundReplay from '~icons/ic/round-replay';
import type { SpecimenRow, SpecimenStatus } from '../../../../contract/laboratory';
import { callAppRpc } from '../../../core/backend/backend';
import { foldForSearch } from '../../../core/text/fold_for_search';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { readTube } from './tube_patient';

export const specimenStatuses = vocabulary<SpecimenStatus>(
  {
    COLLECTED: ['Prélevé, à recevoir', 'Collected, to receive', 'blue', IcOutlineInventory2],
    RECEIVED: ['Reçu au laboratoire', 'Received', 'teal', IcRoundCheckCircle],
    RECOLLECT_REQUESTED: ['À refaire', 'To recollect', 'red', IcRoundReplay],
    REJECTED: ['Rejeté', 'Rejected', 'red', IcRoundBlock],
  },
  'RECOLLECT_REQUESTED',
);

export const specimenStatusLabel = (pickLocalized: PickLocalized, status: string): string =>
  specimenStatuses.label(pickLocalized, status);

const boardKey = (organisationId: string) => ['lab_specimen_board', organisationId];

/** The specimens of a laboratory; all of them when no status is named. */
export const specimenBoardProvider = (organisationId: string, status: SpecimenStatus | null) =>
  queryOptions({
    queryKey: [...boardKey(organisationId), status],
    queryFn: async () =>
      (await callAppRpc('lab_specimen_board', { p_org: organisationId, p_status: status })) ?? [],
    staleTime: 0,
  });

export const readSpecimensAgain = (holders: QueryClient, organisationId: string): Promise<void> =>
  holders.invalidateQueries({ queryKey: boardKey(organisationId) });

/** What tells two tubes of one patient apart, as far as a board knows it. */
export const kindOfSpecimen = ({ code, type }: Pick<SpecimenRow, 'code' | 'type'>): string =>
  [code, readTube({ type }).kind].filter(Boolean).join(' • ');

export const isRejected = ({ status }: Pick<SpecimenRow, 'status'>): boolean =>
  status === 'REJECTED' || status === 'RECOLLECT_REQUESTED';

/** The rejected tubes for which nothing of the same kind has come: no result can be theirs. */
export function missedTubes(tubes: readonly SpecimenRow[]): SpecimenRow[] {
  const kindOf = (tube: SpecimenRow) => foldForSearch(readTube(tube).kind);
  const usable = new Set(tubes.filter((tube) => !isRejected(tube)).map(kindOf));
  return tubes.filter((tube) => isRejected(tube) && !usable.has(kindOf(tube)));
}
