import type { BedState } from '../../contract/facility/beds';
import type { World } from '../engine/world';
import { bedsOf } from '../facility/beds';
import { plannedAt } from '../facility/planned_admissions';
import { servicesOf } from '../facility/services';
import { isToClose, staysOf } from '../facility/stays';
import type { Admission } from '../workspace/tables';
import { forPatient, type Indicator } from './indicator';

/** With the instant that counts, or null for a stay that doesn't. */
const stays =
  (instantOf: (stay: Readonly<Admission>) => string | null): Indicator['items'] =>
  ({ tables }, organisationId) =>
    staysOf(tables, organisationId).flatMap((stay) => {
      const at = instantOf(stay);
      return at === null ? [] : [forPatient(tables, stay.patientId, at)];
    });

type Planned = ReturnType<typeof plannedAt>[number];

const plannedAdmissions =
  (isMeant: (planned: Planned, world: World) => boolean): Indicator['items'] =>
  (world, organisationId) =>
    plannedAt(world.tables, organisationId)
      .filter((planned) => isMeant(planned, world))
      .map(({ plannedFor, patientLabel }) => ({ at: plannedFor, label: patientLabel }));

const beds =
  (isMeant: (state: BedState) => boolean): Indicator['items'] =>
  ({ tables, clock }, organisationId) =>
    servicesOf(tables, organisationId)
      .flatMap(({ id }) => bedsOf(tables, id))
      .filter(({ state }) => isMeant(state))
      .map(({ label, since }) => ({ at: since ?? clock.now(), label }));

export const hospitalFigures: Indicator[] = [
  {
    code: 's_to_close',
    label: ['Séjours à clôturer', 'Stays to close'],
    kind: 'action',
    scope: 'now',
    definition: 'Séjours terminés sans clôture administrative.',
    items: stays((stay) => (isToClose(stay) ? stay.dischargedAt : null)),
  },
  {
    code: 's_planned_late',
    label: ['Admissions prévues sans suite', 'Planned admissions without outcome'],
    kind: 'late',
    scope: 'now',
    definition: 'Admissions prévues un jour passé, pour lesquelles rien n’a été noté.',
    items: plannedAdmissions(
      ({ status, plannedFor }, { clock }) => status === 'PLANNED' && clock.dayOf(plannedFor) < clock.today(),
    ),
  },
  {
    code: 's_admitted',
    label: ['Admissions', 'Admissions'],
    kind: 'done',
    scope: 'period',
    definition: 'Séjours, au jour de leur début.',
    items: stays(({ admittedAt }) => admittedAt),
  },
  {
    code: 's_discharged',
    label: ['Sorties', 'Discharges'],
    kind: 'done',
    scope: 'period',
    definition: 'Sorties et départs contre avis, sans les transferts.',
    items: stays(({ status, dischargedAt }) => (status === 'TRANSFERRED' ? null : dischargedAt)),
  },
  {
    code: 's_transferred',
    label: ['Transferts', 'Transfers'],
    kind: 'done',
    scope: 'period',
    definition: 'Séjours terminés par un transfert vers une autre structure.',
    items: stays(({ status, dischargedAt }) => (status === 'TRANSFERRED' ? dischargedAt : null)),
  },
  {
    code: 's_closed',
    label: ['Séjours clôturés', 'Closed stays'],
    kind: 'validated',
    scope: 'period',
    definition: 'Séjours, au jour de leur clôture administrative.',
    items: stays(({ closure }) => closure?.closedAt ?? null),
  },
  {
    code: 's_current',
    label: ['Hospitalisations en cours', 'Current stays'],
    kind: 'in_progress',
    scope: 'now',
    definition: 'Séjours au statut « admis ».',
    items: stays(({ dischargedAt, admittedAt }) => (dischargedAt === null ? admittedAt : null)),
  },
  {
    code: 'b_occupied',
    label: ['Lits occupés', 'Beds occupied'],
    kind: 'in_progress',
    scope: 'now',
    definition: 'Lits enregistrés dans lesquels se trouve un patient.',
    items: beds((state) => state === 'OCCUPIED'),
  },
  {
    code: 'b_available',
    label: ['Lits disponibles', 'Beds available'],
    kind: 'pending',
    scope: 'now',
    definition: 'Lits enregistrés, non occupés et au statut « disponible ».',
    items: beds((state) => state === 'AVAILABLE'),
  },
  {
    code: 's_planned_today',
    label: ["Admissions prévues aujourd'hui", 'Admissions planned today'],
    kind: 'pending',
    scope: 'now',
    definition: "Admissions planifiées pour aujourd'hui, pas encore réalisées.",
    items: plannedAdmissions(
      ({ status, plannedFor }, { clock }) =>
        status === 'PLANNED' && clock.dayOf(plannedFor) === clock.today(),
    ),
  },
  {
    code: 's_cancelled',
    label: ['Admissions annulées ou manquées', 'Admissions cancelled or missed'],
    kind: 'cancelled',
    scope: 'period',
    definition: 'Admissions planifiées qui n’ont pas eu lieu, au jour prévu.',
    items: plannedAdmissions(({ status }) => status === 'CANCELLED' || status === 'NO_SHOW'),
  },
];
