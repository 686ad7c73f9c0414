import { useQuery } from '@tanstack/react-query';
import IcRoundAccountBalance from '~icons/ic/round-account-balance';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundNorthEast from '~icons/ic/round-north-east';
import IcRoundSouthWest from '~icons/ic/round-south-west';
import IcRoundSwapVert from '~icons/ic/round-swap-vert';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { useOnboardingState } from '../../../core/account/onboarding';
import { push } from '../../../core/navigation/page_stack';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionOfRows } from '../../../core/ui/lists/row_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import {
  type MoneyMovement,
  movementsOf,
  type ProviderBalance,
  providerBalancePageProvider,
  totalReceived,
} from './payee_financials';
import { payeeDossierStatusLabel, paymentMovementStatusLabel } from './payee_words';
import styles from './provider_balance_page.module.css';

/** What is held for somebody who is paid through the platform, and every payment and payout. */
export function ProviderBalancePage() {
  const pickLocalized = usePickLocalized();
  const balance = useQuery(providerBalancePageProvider);
  return (
    <SimplePage
      title={pickLocalized('Mon solde', 'My balance')}
      icons={
        <IconButton
          label={pickLocalized('Mon dossier Kelapo', 'My Kelapo dossier')}
          icon={<IcRoundAccountBalance />}
          onPress={() => void push('/payments/kelapo')}
        />
      }
      onRefresh={balance.refetch}
      wide
    >
      <AsyncContent of={balance}>
        {(held) => {
          const movements = movementsOf(held);
          return (
            <>
              <BalanceCard {...held} />
              <WhyNothingComes {...held} />
              <SectionOfRows icon={<IcRoundSwapVert />} title={pickLocalized('Mouvements', 'Transactions')}>
                {movements.length === 0 && (
                  <p>{pickLocalized('Aucun mouvement pour le moment.', 'No transaction yet.')}</p>
                )}
                {movements.map((movement, index) => (
                  <MovementRow key={index} {...movement} />
                ))}
              </SectionOfRows>
              <InfoNote icon={<IcRoundVerifiedUser />} tone="blue">
                {pickLocalized(
                  'Les paiements passent par Kelapo. Le solde correspond aux montants reçus pour vous et pas encore versés.',
                  'Payments go through Kelapo. The balance is the amount received for you and not yet paid out.',
                )}
              </InfoNote>
              <InsurersPayments />
            </>
          );
        }}
      </AsyncContent>
    </SimplePage>
  );
}

/** Whoever waits for her money looks here first: nothing is paid out before her dossier is in order. */
function WhyNothingComes({ balance, beneficiaries }: ProviderBalance) {
  const pickLocalized = usePickLocalized();
  const held = beneficiaries?.find(({ status }) => status !== 'EXTENSION_ACTIVE');
  if (!held || !balance.some(({ balance_minor }) => balance_minor > 0)) return null;
  return (
    <ListRow
      leading={<IcRoundAccountBalance />}
      tone="orange"
      title={pickLocalized('Vos versements attendent', 'Your payouts are waiting')}
      subtitle={payeeDossierStatusLabel(pickLocalized, held.status)}
      trailing={<IcRoundChevronRight />}
      onPress={() => void push('/payments/kelapo')}
    />
  );
}

/** Insurers pay facilities themselves: whoever looks for their money here would think that none has come. */
function InsurersPayments() {
  const pickLocalized = usePickLocalized();
  const account = useOnboardingState();
  if (!account?.isOrganisation || account.accountKind === 'INSURANCE') return null;
  return (
    <ListRow
      title={pickLocalized('Paiements des assurances et mutuelles', 'Payments by insurers and mutuals')}
      subtitle={pickLocalized(
        'Ils vous sont versés directement : voyez-les avec vos factures.',
        'They are paid to you directly: see them with your invoices.',
      )}
      trailing={<IcRoundChevronRight />}
      onPress={() => void push('/coverage?tab=invoices')}
    />
  );
}

function BalanceCard(held: ProviderBalance) {
  const pickLocalized = usePickLocalized();
  const total = totalReceived(held);
  return (
    <section className={styles.balance} aria-label={pickLocalized('Solde disponible', 'Available balance')}>
      <p>{pickLocalized('Solde disponible', 'Available balance')}</p>
      {held.balance.length === 0 && <p className={styles.amount}>{formatMinorFixed(0)}</p>}
      {held.balance.map(({ currency, balance_minor }) => (
        <p key={currency} className={styles.amount}>
          {formatMinorFixed(balance_minor, currency)}
        </p>
      ))}
      {total && (
        <p className={styles.total}>{labelled(pickLocalized, ['Total reçu', 'Total received'], total)}</p>
      )}
      {held.balance.some(({ balance_minor }) => balance_minor < 0) && (
        <p className={styles.note}>
          {pickLocalized(
            'Un paiement qui vous était déjà versé a été rendu au patient. Ce montant est retenu sur vos prochains paiements.',
            'A payment that you had already received was given back to the patient. This amount is kept from your next payments.',
          )}
        </p>
      )}
    </section>
  );
}

function MovementRow({ isIncoming, amount_minor, currency, status, date, reference }: MoneyMovement) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const kind = isIncoming
    ? pickLocalized('Paiement reçu', 'Payment received')
    : pickLocalized('Versement', 'Payout');
  const tone = isIncoming ? 'green' : 'orange';
  return (
    <ListRow
      leading={isIncoming ? <IcRoundSouthWest /> : <IcRoundNorthEast />}
      tone={tone}
      title={
        <span className={styles.moved} style={toneStyle(tone)}>
          {`${isIncoming ? '+' : '−'} ${formatMinorFixed(amount_minor, currency)}`}
        </span>
      }
      subtitle={[kind, reference, parseDateText(date) && format.date(date)].filter(Boolean).join(' · ')}
      trailing={paymentMovementStatusLabel(pickLocalized, status)}
    />
  );
}
