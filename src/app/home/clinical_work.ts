import type { QueryClient } from '@tanstack/react-query';
import { isOpenTask } from '../../../contract/workspace/tasks';
import { professionalWorklistProvider, type WorklistItem } from '../../core/account/professional_worklist';
import { sessionProvider } from '../../core/account/session';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import type { PageLocation } from '../../core/navigation/paths';
import { isNetworkFailure } from '../../core/offline/kept_copy';
import type { Wording } from '../../core/text/wording';
import { incomingFollowRequestsProvider } from '../../features/care_team/follow_requests';
import { takenProvider } from '../../features/emergency/kept_taken';
import { photoCasesToReviewProvider } from '../../features/photos/photo_cases';
import { isSigned, myReportsProvider } from '../../features/teleconsultation/reports/my_reports';
import {
  isDueNow,
  upcomingConsultationsProvider,
} from '../../features/teleconsultation/upcoming_consultations';
import { isRunning, loadMyMissions } from '../../features/transport/transport_missions';
import { taskBoardProvider } from '../../features/workspace/tasks/care_tasks';
import { alertCenterProvider, isGrave } from '../../features/workspace/tasks/clinical_alerts';
import { askedAppointmentsProvider } from './home_appointments';
import { rarelyRead, readSeldom, type WaitingLine, type WorkSource } from './work_source';

/** They stand among the alerts as well, and are counted there. */
const alertKinds = ['CRITICAL_LAB_RESULT', 'MEASUREMENT_ALERT', 'ADHERENCE_ALERT'];

interface WorklistGroup {
  kinds: readonly string[];
  label: Wording;
  opens: PageLocation;
}

const groups: readonly WorklistGroup[] = [
  {
    kinds: ['EMERGENCY_IN_PROGRESS'],
    label: ['Urgence dont vous vous occupez', 'Emergency you are taking care of'],
    opens: '/pro/responder',
  },
  {
    kinds: ['EMERGENCY'],
    label: ['Urgence près de vous', 'Emergency near you'],
    opens: '/pro/responder',
  },
  {
    kinds: ['TRANSFER_REQUEST'],
    label: ['Transferts à décider', 'Transfers to decide on'],
    opens: '/pro/worklist',
  },
  {
    kinds: ['SPECIMEN_RECOLLECT', 'SPECIMEN_REJECTED'],
    label: ['Prélèvements refusés par le laboratoire', 'Specimens rejected by the laboratory'],
    opens: '/pro/worklist',
  },
  {
    kinds: ['ADVERSE_EVENT'],
    label: ['Effets indésirables déclarés', 'Reported side effects'],
    opens: '/pro/worklist',
  },
  {
    kinds: ['SUBSTITUTION_REQUEST'],
    label: ['Médicaments à remplacer', 'Medicines to replace'],
    opens: '/pro/worklist',
  },
];

const others: Omit<WorklistGroup, 'kinds'> = {
  label: ['Autres demandes', 'Other requests'],
  opens: '/pro/worklist',
};

/** What the worklist holds beside the alerts, a line for each kind; also for kinds that are newer than this version. */
export function worklistLines(items: readonly WorklistItem[]): WaitingLine[] {
  const known = [...alertKinds, ...groups.flatMap(({ kinds }) => kinds)];
  const lineOf = ({ label, opens }: Omit<WorklistGroup, 'kinds'>, found: WorklistItem[]): WaitingLine => ({
    label,
    opens,
    count: found.length,
    first: found[0]?.patientLabel ?? null,
    isUrgent: found.some(({ severity }) => severity === 'CRITICAL' || severity === 'URGENT'),
  });
  return [
    ...groups.map((group) =>
      lineOf(
        group,
        items.filter(({ kind }) => group.kinds.includes(kind)),
      ),
    ),
    lineOf(
      others,
      items.filter(({ kind }) => !known.includes(kind)),
    ),
  ];
}

/** A patient may be waiting on the other side: the panel of all consultations stands below the work. */
const consultationsOfNow = (holders: QueryClient): WorkSource => ({
  told: [],
  async read() {
    const upcoming = await holders.fetchQuery(upcomingConsultationsProvider);
    const due = upcoming.filter((each) => each.iAmDoctor && isDueNow(each));
    const [first, second] = due;
    return [
      {
        label: ['Téléconsultation maintenant', 'Teleconsultation now'],
        count: due.length,
        first: first?.other ?? null,
        isUrgent: true,
        opens: first && !second ? `/teleconsult/${first.id}` : '/pro/agenda',
      },
    ];
  },
});

const forDoctors = (holders: QueryClient): WorkSource[] => [
  {
    told: ['notifFollowRequest', 'notifReferralReceived'],
    async read() {
      const rows = await readSeldom(holders, incomingFollowRequestsProvider);
      const waiting = rows.filter(({ status }) => status === 'PENDING');
      return [
        {
          label: ['Demandes de suivi', 'Follow-up requests'],
          count: waiting.length,
          first: waiting[0]?.patient_name ?? null,
          opens: '/pro-follow-requests',
        },
      ];
    },
  },
  {
    told: ['notifPhotoCaseToReview'],
    async read() {
      const rows = await readSeldom(holders, photoCasesToReviewProvider);
      const waiting = rows.filter(({ status }) => status === 'AWAITING_REVIEW');
      return [
        {
          label: ['Photos à examiner', 'Photos to review'],
          count: waiting.length,
          first: waiting[0]?.patient_name ?? null,
          opens: '/pro/photos',
        },
      ];
    },
  },
];

const forParamedics: WorkSource = {
  told: ['notifTransportAssigned'],
  async read() {
    const running = (await loadMyMissions()).filter(isRunning);
    return [
      {
        label: ['Transports en cours', 'Transports under way'],
        count: running.length,
        first: running[0]?.pickup_address ?? null,
        opens: '/transport?view=OWN',
      },
    ];
  },
};

/** Where the network ends, somebody still waits for her. */
async function readTakenEmergencies(holders: QueryClient, failure: unknown): Promise<WorklistItem[]> {
  const taken = isNetworkFailure(failure) ? await holders.fetchQuery(takenProvider) : [];
  if (taken.length === 0) throw failure;
  return taken;
}

const forDispatchers = (holders: QueryClient): WorkSource => ({
  told: ['notifEmergencyNoResponderAdmin'],
  async read() {
    const { emergencyRegulationBoardProvider } = await import('../../features/emergency/regulation_board');
    const board = await holders.fetchQuery(emergencyRegulationBoardProvider);
    const alone = board.filter(({ status, zonesExhausted }) => status === 'OPEN' && zonesExhausted);
    return [
      {
        label: ['Urgences sans répondant', 'Emergencies without a responder'],
        count: alone.length,
        isUrgent: true,
        opens: '/pro/regulation',
      },
    ];
  },
});

/** What waits for somebody who treats people. */
export async function clinicalWork(holders: QueryClient, accountKind: string): Promise<WorkSource[]> {
  const { verifiedProfessional, roles } = await holders.ensureQueryData(workspaceAccessProvider);
  if (!verifiedProfessional) return [];
  const readWorklist = async (isEmergency: boolean) =>
    worklistLines(
      await holders
        .fetchQuery(professionalWorklistProvider)
        .catch((failure) => (isEmergency ? readTakenEmergencies(holders, failure) : Promise.reject(failure))),
    ).filter(({ opens }) => (opens === '/pro/responder') === isEmergency);
  return [
    { told: ['notifEmergencyAlert'], read: () => readWorklist(true) },
    consultationsOfNow(holders),
    ...(roles.includes('MEDICAL_ADMIN') ? [forDispatchers(holders)] : []),
    {
      told: [
        'notifMeasurementAlertCareTeam',
        'notifMeasurementEscalation',
        'notifAdherenceAlertCareTeam',
        'notifClinicalAlert',
        'notifLabCriticalEscalation',
        'notifLabCriticalUnacknowledged',
      ],
      async read() {
        const alerts = await holders.fetchQuery(alertCenterProvider);
        return [
          {
            label: ['Alertes de patients', 'Patient alerts'],
            count: alerts.length,
            first: alerts[0]?.patient ?? null,
            isUrgent: alerts.some(isGrave),
            opens: '/tasks?tab=alerts',
          },
        ];
      },
    },
    {
      told: ['notifTransferRequested', 'notifAdverseEventReported'],
      read: () => readWorklist(false),
    },
    {
      // Of those that she has given to others only the news tell.
      told: ['notifTaskAssigned', 'notifTaskOverdue'],
      async read() {
        const tasks = await holders.fetchQuery(taskBoardProvider({ p_scope: 'MINE' }));
        const open = tasks.filter(({ status }) => isOpenTask(status));
        const urgent = open.find(({ priority, overdue }) => overdue || priority === 'URGENT');
        return [
          {
            label: ['Tâches à faire', 'Tasks to do'],
            count: open.length,
            first: (urgent ?? open[0])?.title ?? null,
            isUrgent: urgent !== undefined,
            opens: '/tasks?tab=mine',
          },
        ];
      },
    },
    {
      told: ['notifAppointmentRequest'],
      async read() {
        const { userId } = sessionProvider.getState();
        const count = await readSeldom(holders, askedAppointmentsProvider(userId ?? ''));
        return [{ label: ['Rendez-vous demandés', 'Requested appointments'], count, opens: '/pro/agenda' }];
      },
    },
    ...(accountKind === 'DOCTOR' ? forDoctors(holders) : []),
    ...(accountKind === 'PARAMEDIC' ? [forParamedics] : []),
    {
      // The patient waits for it, and only the home page reminds of one that was left for a call.
      told: [],
      async read() {
        // The signed ones are listed as well, and grow with the years.
        const reports = await holders.fetchQuery({ ...myReportsProvider, ...rarelyRead });
        const drafts = reports.filter((report) => !isSigned(report));
        return [
          {
            label: ['Rapports à signer', 'Reports to sign'],
            count: drafts.length,
            first: drafts[0]?.patient ?? null,
            opens: '/pro-reports',
          },
        ];
      },
    },
  ];
}
