import { queryOptions, type UseQueryResult, useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import type { TransportMissionRow } from '../../../contract/transport';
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
import { isRunning, type ShownMissions } from './transport_missions';

const kind = 'mission';

interface Kept {
  missionId: string;
  mission: Mission;
}

async function readKeptMission() {
  const copy = await readCachedSnapshot(kind, userIdOrNull() ?? '').catch(() => null);
  return copy && { ...(copy.data as Kept), savedAt: copy.savedAt };
}

/** Each change waits for the one before: what shows as running at first may be over a moment later. */
let changing: Promise<unknown> = Promise.resolve();

function keepMission(owner: string, kept: Kept): void {
  const write = async () => {
    // After a sign-out nothing stays on the phone.
    if (owner === userIdOrNull()) await writeCachedSnapshot(kind, owner, kept);
  };
  changing = changing.then(write).catch(() => {});
}

function forgetMission(isOver: (missionId: string) => boolean): void {
  changing = changing.then(async () => {
    const kept = await readKeptMission();
    if (kept && isOver(kept.missionId)) await forgetSnapshot(kind);
  });
}

/** Keeps for its crew where a mission goes and what the patient mustn't get, until it is over. */
export function useKeepMission(missionId: string, mission: Mission | undefined): void {
  useEffect(() => {
    const owner = userIdOrNull();
    if (!owner || !mission) return;
    if (mission.in_crew && isRunning(mission)) keepMission(owner, { missionId, mission });
    else forgetMission((id) => id === missionId);
  }, [missionId, mission]);
}

/** Somebody else may have ended it. */
function useForgetEnded(missions: TransportMissionRow[] | undefined): void {
  useEffect(() => {
    const ended = missions?.filter((mission) => !isRunning(mission)) ?? [];
    if (ended.length > 0) forgetMission((missionId) => ended.some(({ id }) => id === missionId));
  }, [missions]);
}

const keptMissionProvider = queryOptions({
  queryKey: ['kept_mission'],
  queryFn: readKeptMission,
  staleTime: 0,
  gcTime: 0,
});

interface KeptMissionProps {
  /** The list that can't be read. */
  list: UseQueryResult<ShownMissions>;
  children: ReactNode;
}

/** In place of a list the mission that a crew has looked at last, once the phone has lost both network and page. */
export function KeptMission({ list, children }: KeptMissionProps) {
  const { data, error, isFetching, refetch } = list;
  useForgetEnded(data?.missions);
  const isCut = !data && error != null && isNetworkFailure(error);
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
