import { queryOptions } from '@tanstack/react-query';
import { isMissionOver, type TransportMissionRow, type TransportVehicle } from '../../../contract/transport';
import { callAppRpc } from '../../core/backend/backend';

/** What an ambulance service has to do, and with what. */
export interface TransportBoard {
  missions: TransportMissionRow[];
  vehicles: TransportVehicle[];
  crewCandidates: { id: string; name: string }[];
}

export interface ShownMissions {
  missions: TransportMissionRow[];
  /** None for the person's own missions. */
  board: TransportBoard | null;
}

export const isRunning = ({ status }: Pick<TransportMissionRow, 'status'>): boolean => !isMissionOver(status);

/** Nobody has sent an ambulance yet. */
export const isToArrange = ({ status }: Pick<TransportMissionRow, 'status'>): boolean =>
  status === 'REQUESTED' || status === 'AWAITING_REGULATION';

/** With this key every list of missions is read again. */
export const transportMissions = { queryKey: ['transport_missions'] };

export const loadTransportOrganisations = async () => (await callAppRpc('my_transport_orgs')) ?? [];

/** The ambulance services that the person belongs to. */
export const transportOrganisationsProvider = queryOptions({
  queryKey: ['my_transport_orgs'],
  queryFn: loadTransportOrganisations,
});

export const loadMyMissions = async () => (await callAppRpc('my_transport_missions')) ?? [];

async function loadTransportMissions(organisationId: string | null): Promise<ShownMissions> {
  if (organisationId == null) return { missions: await loadMyMissions(), board: null };
  const answer = await callAppRpc('transport_board', { p_org: organisationId });
  if (!answer) return { missions: [], board: null };
  const missions = answer.missions ?? [];
  return {
    missions,
    board: { missions, vehicles: answer.vehicles ?? [], crewCandidates: answer.crew_candidates ?? [] },
  };
}

/** For what others change while somebody looks at it: a new request, the next step of a crew. */
export const followed = {
  staleTime: 0,
  refetchOnWindowFocus: 'always',
  refetchInterval: 20_000,
} as const;

/** The missions of an ambulance service; without one, those that the person has asked for or goes on. */
export const transportMissionsProvider = (organisationId: string | null) =>
  queryOptions({
    queryKey: [...transportMissions.queryKey, organisationId],
    queryFn: () => loadTransportMissions(organisationId),
    staleTime: 0,
  });
