import { queryOptions, type UseQueryResult, useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect, useRef } from 'react';
import { userIdOrNull } from '../../core/backend/stored_session';
import {
  forgetSnapshot,
  isNetworkFailure,
  readCachedSnapshot,
  writeCachedSnapshot,
} from '../../core/offline/kept_copy';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import type { Mission } from './mission_detail';
import { MissionFacts } from './mission_facts';
import { isRunning } from './transport_missions';

const kind = 'mission';

/** Keeps for its crew where a mission goes and what the patient mustn't get, until it is over. */
export function useKeepMission(mission: Mission | undefined): void {
  const isKept = useRef(false);
  useEffect(() => {
    const owner = userIdOrNull();
    if (!owner || !mission) return;
    if (mission.in_crew && isRunning(mission)) {
      isKept.current = true;
      void writeCachedSnapshot(kind, owner, mission).catch(() => {});
    } else if (isKept.current) {
      void forgetSnapshot(kind);
    }
  }, [mission]);
}

const keptMissionProvider = queryOptions({
  queryKey: ['kept_mission'],
  async queryFn() {
    const copy = await readCachedSnapshot(kind, userIdOrNull() ?? '').catch(() => null);
    return copy && { mission: copy.data as Mission, savedAt: copy.savedAt };
  },
  staleTime: 0,
  gcTime: 0,
});

interface KeptMissionProps {
  /** The list that can't be read. */
  list: UseQueryResult;
  children: ReactNode;
}

/** In place of a list the mission that a crew has looked at last, once the phone has lost both network and page. */
export function KeptMission({ list, children }: KeptMissionProps) {
  const { data, error, isFetching, refetch } = list;
  const isCut = !data && error !== null && isNetworkFailure(error);
  const { data: kept } = useQuery({ ...keptMissionProvider, enabled: isCut });
  // While the list is being read again there is no failure to see.
  if (!kept || !(isCut || (!data && isFetching))) return children;
  return (
    <>
      <OfflineCopyBanner savedAt={kept.savedAt} busy={isFetching} onRetry={refetch} />
      <MissionFacts mission={kept.mission} />
    </>
  );
}
