import type { QueryClient } from '@tanstack/react-query';
import type { ManagedFacilityRow } from '../../../contract/facility/facilities';
import type { WorkspaceOrganisation } from '../../core/account/workspace_access';
import type { PageLocation } from '../../core/navigation/paths';
import { pushStatusProvider } from '../../core/push/push_status';
import type { Wording } from '../../core/text/wording';
import { pauseAfter } from '../../features/coverage/growing_list';
import { isAsked, orgStaffProvider } from '../../features/dossier/affiliations/affiliations';
import {
  facilityDashboardProvider,
  whatPeopleWaitFor,
} from '../../features/facility/console/facility_dashboard';
import { specimenBoardProvider } from '../../features/laboratory/specimens/specimens';
import { pharmacyOrdersInboxProvider } from '../../features/pharmacy/orders/pharmacy_orders';
import { isToArrange, transportMissionsProvider } from '../../features/transport/transport_missions';
import { alertCenterProvider, requestNamedIn } from '../../features/workspace/tasks/clinical_alerts';
import { agreementNews, invoicesToComplete } from './coverage_work';
import { longestRest, type Pauses, readSeldom, type WaitingLine, type WorkSource } from './work_source';

type Sources = (holders: QueryClient, organisationId: string) => WorkSource[];

/** Whoever names it as her workplace sees none of its patients before she is confirmed. */
async function staffToConfirm(
  holders: QueryClient,
  organisationId: string,
  opens: PageLocation,
): Promise<WaitingLine> {
  const staff = await readSeldom(holders, orgStaffProvider(organisationId));
  const asked = staff.filter((row) => isAsked(row, 'ORGANIZATION'));
  return {
    label: ['Personnel à confirmer', 'Staff to confirm'],
    count: asked.length,
    first: asked[0]?.full_name ?? null,
    opens,
  };
}

const ofFacility: Sources = (holders, organisationId) => [
  {
    told: ['notifStaffDeclarationSubmitted', 'notifPlannedAdmissionsToday', 'notifAffiliationRequest'],
    async read() {
      const opening = (rows: Record<string, string>) =>
        `/facility?${new URLSearchParams({ org: organisationId, ...rows })}` as const;
      const [dashboard, toConfirm] = await Promise.all([
        readSeldom(holders, facilityDashboardProvider(organisationId)),
        staffToConfirm(holders, organisationId, opening({ tab: 'staff' })),
      ]);
      const counted = whatPeopleWaitFor.map(({ label, alone = label, value, opens }) => ({
        label: alone,
        count: Number(value(dashboard) ?? 0),
        opens: opening(opens),
      }));
      return [...counted, toConfirm];
    },
  },
];

/** What waits in a facility for somebody who runs it beside her own work: few lines, among those of her patients. */
export const managedFacilityWork = (
  holders: QueryClient,
  { id, name }: Pick<ManagedFacilityRow, 'id' | 'name'>,
): WorkSource[] => [
  ...ofFacility(holders, id).map(
    ({ read, told }): WorkSource => ({
      told,
      async read() {
        const count = (await read()).reduce((sum, line) => sum + line.count, 0);
        const opens = `/facility?org=${encodeURIComponent(id)}` as const;
        return [{ label: [`À faire : ${name}`, `To do: ${name}`], count, opens }];
      },
    }),
  ),
  invoicesToComplete(holders, id),
  agreementNews(holders, id),
];

/** All orders of all years are listed. Where push messages come, they tell of a new one at once. */
const ordersHold: Pauses<unknown[]> = {
  atRest: (orders) =>
    pushStatusProvider.getState().status === 'active' ? Math.min(pauseAfter(orders), longestRest) : 0,
};

const atCounter: Sources = (holders, organisationId) => [
  {
    told: ['notifPharmacyOrder'],
    async read() {
      const orders = await readSeldom(holders, pharmacyOrdersInboxProvider(organisationId), ordersHold);
      const lineOf = (label: Wording, statuses: readonly string[]) => {
        const found = orders.filter(({ status }) => statuses.includes(status));
        return {
          label,
          count: found.length,
          first: found[0]?.patient_name ?? null,
          opens: `/pro/pharmacy/${encodeURIComponent(organisationId)}/orders` as const,
        };
      };
      return [
        lineOf(['Nouvelles commandes', 'New orders'], ['SUBMITTED']),
        lineOf(['Commandes à remettre', 'Orders to hand over'], ['ACCEPTED', 'READY', 'OUT_FOR_DELIVERY']),
      ];
    },
  },
];

const ofPharmacy: Sources = (...asked) => [...atCounter(...asked), ...ofFacility(...asked)];

const atBench: Sources = (holders, organisationId) => [
  {
    told: [],
    async read() {
      const tubes = await holders.fetchQuery(specimenBoardProvider(organisationId, 'COLLECTED'));
      return [
        {
          label: ['Prélèvements à recevoir', 'Specimens to receive'],
          count: tubes.length,
          opens: `/pro/lab/${encodeURIComponent(organisationId)}`,
        },
      ];
    },
  },
];

const ofLaboratory: Sources = (holders, organisationId) => {
  const opens = `/pro/lab/${encodeURIComponent(organisationId)}` as const;
  return [
    {
      told: ['notifClinicalAlert'],
      async read() {
        const alerts = (await holders.fetchQuery(alertCenterProvider)).filter(requestNamedIn);
        return [
          {
            label: ['Valeurs critiques à valider', 'Critical values to validate'],
            count: alerts.length,
            first: alerts[0]?.patient ?? null,
            isUrgent: true,
            opens,
          },
        ];
      },
    },
    ...atBench(holders, organisationId),
    ...ofFacility(holders, organisationId),
  ];
};

const transportsOf = (organisationId: string) =>
  `/transport?view=${encodeURIComponent(organisationId)}` as const;

const ofAmbulances: Sources = (holders, organisationId) => [
  {
    told: ['notifTransportRequested'],
    async read() {
      const { missions } = await holders.fetchQuery(transportMissionsProvider(organisationId));
      const asked = missions.filter(isToArrange);
      return [
        {
          label: ['Transports à organiser', 'Transports to arrange'],
          count: asked.length,
          first: asked[0]?.pickup_address ?? null,
          isUrgent: asked.some(({ priority }) => priority !== 'SCHEDULED'),
          opens: transportsOf(organisationId),
        },
      ];
    },
  },
];

const withTheirStaff =
  (whereStaffStands: (organisationId: string) => PageLocation): Sources =>
  (holders, organisationId) => [
    ...ofAmbulances(holders, organisationId),
    {
      told: ['notifAffiliationRequest'],
      // Refused to whoever only drives for them.
      read: async () => [await staffToConfirm(holders, organisationId, whereStaffStands(organisationId))],
    },
  ];

const ofStaff = new Map<string, Sources>([
  ['PHARMACY', atCounter],
  ['LABORATORY', atBench],
  ['IMAGING_CENTER', atBench],
  ['AMBULANCE_SERVICE', withTheirStaff(transportsOf)],
]);

/** What waits in an organisation for somebody who serves there with an account of her own. */
export const staffWork = (
  holders: QueryClient,
  { orgId, type }: Pick<WorkspaceOrganisation, 'orgId' | 'type'>,
): WorkSource[] => ofStaff.get(type)?.(holders, orgId) ?? [];

const ofKinds = new Map<string, Sources>([
  ['HOSPITAL', ofFacility],
  ['PHARMACY', ofPharmacy],
  ['LABORATORY', ofLaboratory],
  ['AMBULANCE', withTheirStaff(() => '/application')],
]);

/** What waits for whoever runs an organisation that gives care. */
export const organisationWork = (
  holders: QueryClient,
  accountKind: string,
  organisationId: string,
): WorkSource[] => [
  ...(ofKinds.get(accountKind)?.(holders, organisationId) ?? []),
  invoicesToComplete(holders, organisationId),
  agreementNews(holders, organisationId),
];
