import { useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineAccountBalanceWallet from '~icons/ic/outline-account-balance-wallet';
import IcOutlineSecurity from '~icons/ic/outline-security';
import IcRoundLogout from '~icons/ic/round-logout';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import { onboardingStateProvider, useOnboardingState } from '../../../core/account/onboarding';
import { SessionNotifier } from '../../../core/account/session';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import type { PageAction } from '../../../core/ui/pages/bar_button';
import { SimplePage } from '../../../core/ui/pages/simple_page';

interface DossierPageProps {
  title: string;
  onRefresh: () => Promise<unknown>;
  children: ReactNode;
}

/** The frame around the file of a professional or an organisation. */
export function DossierPage({ title, onRefresh, children }: DossierPageProps) {
  const pickLocalized = usePickLocalized();
  const onboarding = useOnboardingState();
  const entries: PageAction[] = [
    {
      label: pickLocalized('Mes paiements (Kelapo)', 'My payments (Kelapo)'),
      icon: <IcOutlineAccountBalanceWallet />,
      onPress: () => push('/payments/kelapo'),
    },
    {
      label: pickLocalized('Sécurité du compte', 'Account security'),
      icon: <IcOutlineSecurity />,
      onPress: () => push('/mfa'),
    },
  ];
  // Whoever isn't approved yet can't leave this page for the home page, where these things stand otherwise.
  const waysOut: PageAction[] = [
    {
      label: pickLocalized('Aide et support', 'Help and support'),
      icon: <IcRoundSupportAgent />,
      onPress: () => push('/support'),
    },
    {
      label: pickLocalized('Se déconnecter', 'Sign out'),
      icon: <IcRoundLogout />,
      onPress: () => void SessionNotifier.signOut(),
    },
  ];
  return (
    <SimplePage
      title={title}
      onRefresh={onRefresh}
      menu={onboarding?.approved === false ? [...entries, ...waysOut] : entries}
    >
      {children}
    </SimplePage>
  );
}

/** The approval has come while the application was open, which only looks for it when it starts. */
export function StartWorking({ status }: { status: string | null }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const isNews = useOnboardingState()?.approved === false && status === 'VERIFIED';
  return (
    isNews && (
      <PrimaryButton
        label={pickLocalized('Commencer', 'Start')}
        onPress={() => holders.invalidateQueries(onboardingStateProvider)}
      />
    )
  );
}
