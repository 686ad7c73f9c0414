import { useQuery } from '@tanstack/react-query';
import type { SubscriptionOverviewRow } from '../../../contract/payments';
import { push } from '../../core/navigation/page_stack';
import { putFirst } from '../../core/state/put_first';
import { parseDateText } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { StatusChip } from '../../core/ui/facts/status_chip';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ItemCard } from '../../core/ui/lists/item_card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { mySubscriptionsOverviewProvider } from './billing';
import styles from './subscription_card.module.css';
import { expiryWarning, subscriptionStatusLabel, subscriptionStatusTone } from './subscription_words';

const isPlatforms = ({ revenue_class }: SubscriptionOverviewRow) => revenue_class === 'TUVELA_REVENUE';

/** Everything that the person pays monthly: what keeps her account open first, then her doctors. */
export function MySubscriptionsOverview() {
  const pickLocalized = usePickLocalized();
  const overview = useQuery(mySubscriptionsOverviewProvider);
  return (
    <>
      <SectionTitle title={pickLocalized('Mes abonnements', 'My subscriptions')} />
      <AsyncContent
        of={overview}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun abonnement.', 'No subscription.')}
      >
        {(rows) => (
          <CardColumns>
            {putFirst(rows, isPlatforms).map((row, index) => (
              <SubscriptionCard key={index} {...row} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </>
  );
}

function SubscriptionCard(subscription: SubscriptionOverviewRow) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const { status, payee_name, org_name, price_minor, period_end, months_paid, total_paid_minor } =
    subscription;
  const isUpToDate = subscription.up_to_date === true;
  const currency = subscription.currency.trim();
  const day = (value: string | null) => parseDateText(value) && format.date(value);
  const facts: Fact[] = [
    [
      pickLocalized('Tarif', 'Price'),
      format.minorAmount(price_minor, currency) + pickLocalized(' par mois', ' per month'),
    ],
    [pickLocalized('Souscrit le', 'Subscribed on'), day(subscription.subscribed_at)],
    [pickLocalized('Premier paiement', 'First payment'), day(subscription.first_paid_at)],
    [pickLocalized('Dernier renouvellement', 'Last renewal'), day(subscription.last_paid_at)],
    [
      isUpToDate ? pickLocalized('Expire le', 'Expires on') : pickLocalized('Expiré le', 'Expired on'),
      day(period_end),
    ],
    [pickLocalized('Mois payés', 'Months paid'), String(Math.trunc(months_paid))],
    [
      pickLocalized('Total payé', 'Total paid'),
      total_paid_minor > 0 ? format.minorAmount(total_paid_minor, currency) : null,
    ],
    [
      pickLocalized('Renouvellement automatique', 'Automatic renewal'),
      subscription.auto_renew === true ? pickLocalized('Oui', 'Yes') : pickLocalized('Non', 'No'),
    ],
  ];
  const warning = isUpToDate ? expiryWarning(period_end) : null;
  return (
    <ItemCard
      title={pickLocalized(subscription.name_fr, subscription.name_en)}
      trailing={
        isUpToDate ? (
          <StatusChip label={pickLocalized('À jour', 'Up to date')} tone="teal" />
        ) : (
          <StatusChip
            label={subscriptionStatusLabel(pickLocalized, status)}
            tone={subscriptionStatusTone(status)}
          />
        )
      }
    >
      <div className={styles.card}>
        {payee_name && <p>{pickLocalized('Payé à : ', 'Paid to: ') + payee_name}</p>}
        {org_name && <p>{org_name}</p>}
        <Facts facts={facts} />
        {warning && <p className={styles.warning}>{text(warning)}</p>}
      </div>
      {!isUpToDate && !isPlatforms(subscription) && (
        <TextButton
          label={pickLocalized('Reprendre ce suivi', 'Resume this follow-up')}
          onPress={() => void push('/choose-doctor')}
        />
      )}
    </ItemCard>
  );
}

type Fact = [label: string, value: string | null];

const Facts = ({ facts }: { facts: readonly Fact[] }) => (
  <dl className={styles.facts}>
    {facts.map(
      ([label, value]) =>
        value && (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ),
    )}
  </dl>
);
