import { beingHelped, type EmergencyStatus } from '../../contract/emergency';
import type { TransportStatus } from '../../contract/transport';
import type { TransportMission } from '../transport/tables';
import { forPatient, type Indicator, patientName } from './indicator';

const waiting: TransportStatus[] = ['REQUESTED', 'AWAITING_REGULATION'];
const onTheWay: TransportStatus[] = ['EN_ROUTE', 'ON_SCENE', 'PATIENT_ON_BOARD', 'IN_TRANSPORT'];
const ended: TransportStatus[] = ['HANDED_OVER', 'COMPLETED'];

type BelongsTo = (mission: Readonly<TransportMission>, id: string) => boolean;

const missions =
  (belongsTo: BelongsTo, statuses: TransportStatus[]): Indicator['items'] =>
  ({ tables }, id) =>
    tables.transportMissions
      .where((mission) => belongsTo(mission, id) && statuses.includes(mission.status))
      .map((mission) => {
        const reached = tables.transportEvents.where(
          ({ missionId, status }) => missionId === mission.id && statuses.includes(status),
        );
        return {
          at: reached[0]?.at ?? mission.createdAt,
          label: mission.reason,
          detail: mission.patientId ? patientName(tables, mission.patientId) : mission.patientInfo,
          patientId: mission.patientId,
        };
      });

/** The same for a member of the crew and for the service that sends her. */
const missionFigures = (belongsTo: BelongsTo): Indicator[] => [
  {
    code: 'a_assigned',
    label: ['Missions à commencer', 'Missions to start'],
    kind: 'pending',
    scope: 'now',
    definition: 'Missions attribuées à un véhicule qui ne sont pas encore parties.',
    items: missions(belongsTo, ['ASSIGNED']),
  },
  {
    code: 'a_on_the_way',
    label: ['Missions en cours', 'Missions in progress'],
    kind: 'in_progress',
    scope: 'now',
    definition: "Missions entre le départ et l'arrivée à destination.",
    items: missions(belongsTo, onTheWay),
  },
  {
    code: 'a_done',
    label: ['Missions effectuées', 'Missions done'],
    kind: 'done',
    scope: 'period',
    definition: 'Missions dont le patient a été remis à destination, au jour de cette remise.',
    items: missions(belongsTo, ended),
  },
  {
    code: 'a_cancelled',
    label: ['Missions annulées', 'Cancelled missions'],
    kind: 'cancelled',
    scope: 'period',
    definition: "Missions annulées, au jour de l'annulation.",
    items: missions(belongsTo, ['CANCELLED']),
  },
];

const belongsToService: BelongsTo = ({ organisationId }, id) => organisationId === id;

export const ambulanceFigures: Indicator[] = [
  {
    code: 'a_requested',
    label: ['Demandes de transport à traiter', 'Transport requests to answer'],
    kind: 'action',
    scope: 'now',
    definition: "Transports demandés auxquels aucun véhicule n'est attribué.",
    items: missions(belongsToService, waiting),
  },
  ...missionFigures(belongsToService),
];

const emergencies =
  (statuses: readonly EmergencyStatus[]): Indicator['items'] =>
  ({ tables }, userId) =>
    tables.emergencies
      .where(({ responderUserId, status }) => responderUserId === userId && statuses.includes(status))
      .map(({ patientId, createdAt }) => forPatient(tables, patientId, createdAt));

export const responderFigures: Indicator[] = [
  ...missionFigures(({ crewUserIds }, id) => crewUserIds.includes(id)),
  {
    code: 'e_current',
    label: ['Urgences en cours', 'Emergencies in progress'],
    kind: 'in_progress',
    scope: 'now',
    definition: 'Urgences que vous avez prises et qui ne sont pas terminées.',
    items: emergencies(beingHelped),
  },
  {
    code: 'e_done',
    label: ['Urgences prises en charge', 'Emergencies attended'],
    kind: 'done',
    scope: 'period',
    definition: "Urgences que vous avez menées à leur terme, au jour de l'appel.",
    items: emergencies(['HANDED_OVER', 'CLOSED']),
  },
];
