import { useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcOutlineSms from '~icons/ic/outline-sms';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import IcRoundMarkEmailUnread from '~icons/ic/round-mark-email-unread';
import IcRoundPhone from '~icons/ic/round-phone';
import { homeSummaryProvider } from '../../../core/account/home_summary';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { openPhoneVerificationSheet } from '../phone_verification_sheet';
import { requestAccountRecovery } from './account_recovery';
import styles from './account_security.module.css';
import { hasOpenRecoveryRequest, type IdentityOverview, identityOverviewProvider } from './identity_overview';

/** The telephone number and the address, and whether they are proven. */
export function ContactSections({ overview }: { overview: IdentityOverview }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { phone, phone_verified, email, email_verified } = overview;

  async function verifyPhone() {
    if (!(await openPhoneVerificationSheet(phone_verified ? null : phone))) return;
    await Promise.all(
      [identityOverviewProvider, homeSummaryProvider].map(({ queryKey }) =>
        holders.invalidateQueries({ queryKey }),
      ),
    );
  }

  return (
    <>
      <SectionCard icon={<IcRoundPhone />} title={pickLocalized('Téléphone', 'Phone')}>
        <ListRow
          title={phone ?? pickLocalized('Aucun numéro', 'No number')}
          subtitle={
            phone_verified
              ? pickLocalized('Vérifié par code SMS', 'Verified by SMS code')
              : pickLocalized('Non vérifié', 'Not verified')
          }
          trailing={phone_verified ? <Proven /> : <Unproven icon={<IcRoundErrorOutline />} />}
        />
        <TonalButton
          icon={<IcOutlineSms />}
          label={
            phone_verified
              ? pickLocalized('Changer de numéro', 'Change number')
              : pickLocalized('Vérifier mon numéro', 'Verify my number')
          }
          onPress={verifyPhone}
        />
        <TextButton
          label={pickLocalized("J'ai perdu l'accès à mon ancien numéro", 'I lost access to my former number')}
          disabled={hasOpenRecoveryRequest(overview)}
          onPress={() => requestAccountRecovery('LOST_PHONE')}
        />
      </SectionCard>
      <SectionCard icon={<IcOutlineEmail />} title={pickLocalized('Adresse e-mail', 'Email address')}>
        <ListRow
          title={email ?? '—'}
          subtitle={
            email_verified
              ? pickLocalized('Confirmée', 'Confirmed')
              : pickLocalized(
                  'Confirmez-la avec le lien reçu par e-mail',
                  'Confirm it with the link received by email',
                )
          }
          trailing={email_verified ? <Proven /> : <Unproven icon={<IcRoundMarkEmailUnread />} />}
        />
      </SectionCard>
    </>
  );
}

/** The line beside it says the same in words. */
const Proven = () => (
  <span className={styles.mark} style={toneStyle('teal')} aria-hidden="true">
    <IcRoundCheckCircle />
  </span>
);

const Unproven = ({ icon }: { icon: ReactNode }) => (
  <span className={styles.mark} style={toneStyle('orange')} aria-hidden="true">
    {icon}
  </span>
);
