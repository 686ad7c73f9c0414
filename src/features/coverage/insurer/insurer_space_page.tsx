import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundSecurity from '~icons/ic/round-security';
import type { InsuranceOfferRow } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SwitchRow } from '../../../core/ui/fields/switch_row';
import { Card } from '../../../core/ui/lists/card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import { premiumByPeriod } from '../catalogue/insurance_catalog';
import { EnrolmentCard } from './enrolment_card';
import { insurerMembershipsProvider, insurerPlansProvider } from './insurer_plans';
import { PlanEditorSheet } from './plan_editor_sheet';
import { useInsurerAction } from './use_insurer_action';

/** Where an insurer or mutual publishes its plans and decides who joins them. */
export function InsurerSpacePage({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const plans = useQuery(insurerPlansProvider(organisationId));
  const memberships = useQuery(insurerMembershipsProvider(organisationId));
  const waiting = memberships.data?.filter(({ status }) => status === 'PENDING_ACTIVATION').length;
  const openPlanEditor = async () => {
    await pushView<true>(<PlanEditorSheet organisationId={organisationId} />, 'sheet');
    void holders.invalidateQueries(insurerPlansProvider(organisationId));
  };
  const tab = (onRefresh: () => Promise<unknown>, content: ReactNode) => (
    <PageBody onRefresh={onRefresh}>
      {content}
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Nouvelle offre', 'New plan')}
          icon={<IcRoundAdd />}
          onPress={() => void openPlanEditor()}
        />
      </BottomBar>
    </PageBody>
  );
  return (
    <TabbedPage
      title={pickLocalized('Espace assureur', 'Insurer space')}
      initial="plans"
      tabs={[
        {
          value: 'plans',
          label: pickLocalized('Mes offres', 'My plans'),
          content: tab(
            plans.refetch,
            <>
              <InfoNote icon={<IcRoundSecurity />} tone="blue">
                {pickLocalized(
                  'Pour publier une offre ou activer une adhésion, la vérification en deux étapes doit être activée (Profil › Sécurité).',
                  'Publishing a plan or activating a membership requires two-step verification (Profile › Security).',
                )}
              </InfoNote>
              <AsyncContent
                of={plans}
                isEmpty={(rows) => rows.length === 0}
                empty={pickLocalized('Aucune offre publiée.', 'No plan published.')}
              >
                {(rows) =>
                  rows.map((plan) => <PlanSwitch key={plan.id} plan={plan} organisationId={organisationId} />)
                }
              </AsyncContent>
            </>,
          ),
        },
        {
          value: 'memberships',
          label: pickLocalized('Adhésions', 'Memberships') + (waiting ? ` (${waiting})` : ''),
          content: tab(
            memberships.refetch,
            <AsyncContent
              of={memberships}
              isEmpty={(rows) => rows.length === 0}
              empty={pickLocalized("Aucune demande d'adhésion.", 'No membership request.')}
            >
              {(rows) =>
                rows.map((enrolment) => (
                  <EnrolmentCard
                    key={enrolment.insured_member_id}
                    enrolment={enrolment}
                    organisationId={organisationId}
                  />
                ))
              }
            </AsyncContent>,
          ),
        },
      ]}
    />
  );
}

function PlanSwitch({ plan, organisationId }: { plan: InsuranceOfferRow; organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { mutate, isPending, variables } = useInsurerAction(organisationId, (p_active: boolean) =>
    callAppRpc('set_insurance_offer_active', { p_offer: plan.id, p_active }),
  );
  return (
    <Card>
      <SwitchRow
        label={<strong>{plan.name}</strong>}
        description={premiumByPeriod(pickLocalized, format, plan)}
        checked={isPending ? variables : plan.active}
        disabled={isPending}
        onChange={mutate}
      />
    </Card>
  );
}
