import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundSecurity from '~icons/ic/round-security';
import type { InsuranceOfferRow } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SwitchRow } from '../../../core/ui/fields/switch_row';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import { premiumByPeriod } from '../catalogue/insurance_catalog';
import { whereMembersComeFrom } from '../coverage_words';
import { ConfirmSignIn, secondFactorNeeded } from '../insurer_code';
import { EnrolmentCard } from './enrolment_card';
import { insurerMembershipsProvider, insurerPlansProvider } from './insurer_plans';
import { PlanEditorSheet } from './plan_editor_sheet';
import { useInsurerAction } from './use_insurer_action';

/** Where an insurer or mutual publishes its plans and decides who joins them. */
export function InsurerSpacePage({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <TabbedPage
      title={pickLocalized('Espace assureur', 'Insurer space')}
      initial="plans"
      tabs={[
        {
          value: 'plans',
          label: pickLocalized('Mes offres', 'My plans'),
          content: <PlansTab organisationId={organisationId} />,
        },
        {
          value: 'memberships',
          label: pickLocalized('Adhésions', 'Memberships'),
          content: <MembershipsTab organisationId={organisationId} />,
        },
      ]}
    />
  );
}

function PlansTab({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const plans = useQuery(insurerPlansProvider(organisationId));
  return (
    <PageBody onRefresh={plans.refetch} wide>
      <InfoNote icon={<IcRoundSecurity />} tone="blue">
        {text(secondFactorNeeded)}
      </InfoNote>
      <ConfirmSignIn />
      <AsyncContent
        of={plans}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune offre publiée.', 'No plan published.')}
        emptyHint={pickLocalized(
          'Une fois publiée, une offre se trouve dans le catalogue des patients.',
          "Once published, a plan stands in the patients' catalogue.",
        )}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((plan) => (
              <PlanSwitch key={plan.id} plan={plan} organisationId={organisationId} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <PublishButton organisationId={organisationId} />
    </PageBody>
  );
}

function MembershipsTab({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const memberships = useQuery(insurerMembershipsProvider(organisationId));
  return (
    <PageBody onRefresh={memberships.refetch} wide>
      <AsyncContent
        of={memberships}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized("Aucune demande d'adhésion.", 'No membership request.')}
        emptyHint={pickLocalized(...whereMembersComeFrom)}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((enrolment) => (
              <EnrolmentCard
                key={enrolment.insured_member_id}
                enrolment={enrolment}
                organisationId={organisationId}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <PublishButton organisationId={organisationId} />
    </PageBody>
  );
}

function PublishButton({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const openPlanEditor = async () => {
    const isPublished = await pushView<true>(<PlanEditorSheet organisationId={organisationId} />, 'sheet');
    void holders.invalidateQueries(insurerPlansProvider(organisationId));
    // Beside the people who wait for an answer nothing else tells of it.
    if (isPublished)
      showMessageSnack(
        pickLocalized(
          'Offre publiée : les patients la trouvent dans le catalogue.',
          'Plan published: patients find it in the catalogue.',
        ),
      );
  };
  return (
    <BottomBar>
      <PrimaryButton
        label={pickLocalized('Nouvelle offre', 'New plan')}
        icon={<IcRoundAdd />}
        onPress={() => void openPlanEditor()}
      />
    </BottomBar>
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
