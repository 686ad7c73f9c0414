import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';
import IcRoundSchedule from '~icons/ic/round-schedule';
import IcRoundUndo from '~icons/ic/round-undo';
import type { CreditNote, Receipt, SubscriptionPlan } from '../../../contract/payments';
import { sessionProvider } from '../../core/account/session';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { vocabulary } from '../../core/text/vocabulary';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InWords } from '../../core/ui/facts/in_words';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { RowColumns } from '../../core/ui/lists/row_columns';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import {
  billingPageDataProvider,
  mySubscriptionsOverviewProvider,
  noteFor,
  type ProviderBalance,
} from './billing';
import { MySubscriptionsOverview } from './my_subscriptions_overview';
import { PlanPaymentSheet } from './plan_payment_sheet';
import styles from './subscription_card.module.css';
import { subscriptionStateProvider } from './subscription_state';

/** What the person pays and has paid, and what a private doctor has earned. */
export function SubscriptionAndReceiptsPage() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const dataProvider = billingPageDataProvider(sessionProvider(({ userId }) => userId) ?? '');
  const data = useQuery(dataProvider);

  const refreshBillingPage = () =>
    Promise.all([
      holders.invalidateQueries(mySubscriptionsOverviewProvider),
      holders.invalidateQueries(subscriptionStateProvider),
      holders.invalidateQueries(dataProvider),
    ]);

  async function openPlanPayment(plan: SubscriptionPlan) {
    await pushView(<PlanPaymentSheet plan={plan} />, 'sheet');
    await refreshBillingPage();
  }

  return (
    <SimplePage
      title={pickLocalized('Abonnement et reçus', 'Subscription and receipts')}
      onRefresh={refreshBillingPage}
      wide
    >
      <AsyncContent of={data}>
        {({ plans, receipts, creditNotes, balance }) => (
          <>
            <MySubscriptionsOverview />
            <Plans plans={plans} onPay={openPlanPayment} />
            <Receipts receipts={receipts} notes={creditNotes} />
            {creditNotes.length > 0 && <CreditNotes notes={creditNotes} />}
            {!balance.hasNoEarnings && <Earnings {...balance} />}
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface PlansProps {
  plans: readonly SubscriptionPlan[];
  onPay: (plan: SubscriptionPlan) => void;
}

function Plans({ plans, onPay }: PlansProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { data: state } = useQuery(subscriptionStateProvider);
  const offered = plans.filter(
    ({ code, revenue_class }) =>
      revenue_class !== 'PROVIDER_REVENUE' && (!state?.planCode || code === state.planCode),
  );
  return (
    <>
      <SectionTitle title={pickLocalized('Offres', 'Plans')} />
      {state?.isApproved === false && (
        <p className={styles.note}>
          {pickLocalized(
            "Inscription gratuite. L'abonnement mensuel se paie seulement après la validation de votre compte.",
            'Free registration. The monthly subscription is paid only after your account is approved.',
          )}
        </p>
      )}
      {offered.map((plan) => (
        <ListRow
          key={plan.code}
          title={pickLocalized(plan.name_fr, plan.name_en)}
          subtitle={
            format.minorAmount(plan.price_minor, plan.currency) + pickLocalized(' par mois', ' per month')
          }
          action={
            <PrimaryButton
              label={pickLocalized('Payer', 'Pay')}
              disabled={state?.isApproved === false}
              onPress={() => onPay(plan)}
            />
          }
        />
      ))}
    </>
  );
}

interface ReceiptsProps {
  receipts: readonly Receipt[];
  notes: readonly CreditNote[];
}

function Receipts({ receipts, notes }: ReceiptsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      <SectionTitle title={pickLocalized('Mes reçus', 'My receipts')} />
      {receipts.length === 0 && <p>{pickLocalized('Aucun reçu.', 'No receipts.')}</p>}
      {receipts.length > 0 && (
        <RowColumns>
          {receipts.map((receipt) => (
            <ListRow
              key={receipt.id}
              leading={<IcRoundReceiptLong />}
              title={pickLocalized(receipt.description_fr, receipt.description_en)}
              subtitle={
                <>
                  {`${receipt.receipt_number} · ${format.date(receipt.issued_at)}`}
                  {noteFor(notes, receipt.receipt_number) && (
                    <InWords>{pickLocalized('Remboursé', 'Refunded')}</InWords>
                  )}
                </>
              }
              trailing={format.minorAmount(receipt.amount_minor, receipt.currency)}
              onPress={() => push(`/billing/receipts/${receipt.id}`)}
            />
          ))}
        </RowColumns>
      )}
    </>
  );
}

function CreditNotes({ notes }: { notes: readonly CreditNote[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      <SectionTitle title={pickLocalized('Mes avoirs (remboursements)', 'My credit notes (refunds)')} />
      <Card>
        {notes.map(({ number, issued_at, reason, amount_minor, currency }) => (
          <ListRow
            key={number}
            leading={<IcRoundUndo />}
            title={pickLocalized('Avoir n° ', 'Credit note no. ') + number}
            subtitle={`${format.date(issued_at)} · ${reason}`}
            trailing={`−${format.minorAmount(amount_minor, currency)}`}
          />
        ))}
      </Card>
    </>
  );
}

const { label: payoutStatusLabel, icon: payoutStatusIcon } = vocabulary(
  {
    PAID: ['Versé', 'Paid', 'green', IcRoundCheckCircle],
    CANCELLED: ['Annulé', 'Cancelled', 'grey', IcRoundSchedule],
  },
  ['En préparation', 'Being prepared', 'grey', IcRoundSchedule],
);

function Earnings({ balances, payouts }: ProviderBalance) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      <SectionTitle title={pickLocalized('Mes revenus (médecin privé)', 'My earnings (private doctor)')} />
      <Card>
        {balances.map(({ currency, balance_minor }) => (
          <ListRow
            key={currency}
            title={pickLocalized('Dû par Tuvela (aucune commission)', 'Owed by Tuvela (no commission)')}
            trailing={format.minorAmount(balance_minor, currency)}
          />
        ))}
        {payouts.map(({ status, amount_minor, currency, decided_at, prepared_at }, index) => (
          <ListRow
            key={index}
            leading={payoutStatusIcon(status)}
            title={format.minorAmount(amount_minor, currency)}
            subtitle={`${payoutStatusLabel(pickLocalized, status)} · ${format.date(decided_at ?? prepared_at)}`}
          />
        ))}
      </Card>
    </>
  );
}
