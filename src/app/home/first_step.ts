import type { QueryClient } from '@tanstack/react-query';
import type { PageLocation } from '../../core/navigation/paths';
import type { Wording } from '../../core/text/wording';
import { enrolmentBoardProvider } from '../../features/coverage/enrolments/enrolments';
import { pauseAfter } from '../../features/coverage/growing_list';
import { insurerPlansProvider } from '../../features/coverage/insurer/insurer_plans';
import { facilityDashboardProvider, lacksServices } from '../../features/facility/console/facility_dashboard';
import { pharmacyOrdersInboxProvider } from '../../features/pharmacy/orders/pharmacy_orders';
import { myShopProvider } from '../../features/pharmacy/shop/shop';
import { transportMissionsProvider } from '../../features/transport/transport_missions';
import { rarelyRead, readSeldom, type WorkSource } from './work_source';

interface FirstStep {
  label: Wording;
  opens: (organisationId: string) => PageLocation;
  isMissing: (holders: QueryClient, organisationId: string) => Promise<boolean>;
}

const ofKinds = new Map<string, FirstStep>([
  [
    'HOSPITAL',
    {
      label: ['Déclarez vos services', 'Declare your services'],
      opens: (id) => `/facility?org=${id}&tab=services`,
      isMissing: async (holders, id) =>
        lacksServices(await readSeldom(holders, facilityDashboardProvider(id))),
    },
  ],
  [
    'PHARMACY',
    {
      label: ['Mettez vos médicaments en vente', 'Add the medicines that you sell'],
      opens: (id) => `/pro/pharmacy/${id}/shop`,
      async isMissing(holders, id) {
        if ((await readSeldom(holders, pharmacyOrdersInboxProvider(id))).length > 0) return false;
        // Whatever is asked for, all that it sells is counted; of a full shop that brings the fewest rows.
        const shop = await holders.fetchQuery({ ...myShopProvider(id, '', 'UNAVAILABLE'), ...rarelyRead });
        return shop?.counts?.total === 0;
      },
    },
  ],
  [
    'AMBULANCE',
    {
      label: ['Ajoutez vos véhicules', 'Add your vehicles'],
      opens: (id) => `/transport?view=${id}`,
      async isMissing(holders, id) {
        const { board } = await holders.fetchQuery(transportMissionsProvider(id));
        return board?.vehicles.length === 0;
      },
    },
  ],
  [
    'INSURANCE',
    {
      label: ['Publiez votre première offre', 'Publish your first plan'],
      opens: () => '/insurer',
      async isMissing(holders, id) {
        const members = await readSeldom(holders, enrolmentBoardProvider(id), { always: pauseAfter });
        if (members.length > 0) return false;
        return (await holders.fetchQuery({ ...insurerPlansProvider(id), ...rarelyRead })).length === 0;
      },
    },
  ],
]);

/** Without it nobody can come to an organisation that has just been let in. */
export const firstStep = (
  holders: QueryClient,
  accountKind: string,
  organisationId: string,
): WorkSource[] => {
  const step = ofKinds.get(accountKind);
  if (!step) return [];
  const { label, opens, isMissing } = step;
  return [
    {
      told: [],
      async read() {
        const count = Number(await isMissing(holders, organisationId));
        return [{ label, count, isFirstStep: true, opens: opens(encodeURIComponent(organisationId)) }];
      },
    },
  ];
};
