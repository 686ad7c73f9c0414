import { useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import IcOutlineAccountBalanceWallet from '~icons/ic/outline-account-balance-wallet';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineSecurity from '~icons/ic/outline-security';
import IcRoundLogout from '~icons/ic/round-logout';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import { homeSummaryProvider } from '../../../core/account/home_summary';
import { onboardingStateProvider, useOnboardingState } from '../../../core/account/onboarding';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { signedInUserId, userIdOrNull } from '../../../core/backend/stored_session';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { goTo, push } from '../../../core/navigation/page_stack';
import { readPreference, writePreference } from '../../../core/state/preferences';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import type { PageAction } from '../../../core/ui/pages/bar_button';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { askToSignOut } from '../../access/ask_to_sign_out';

interface DossierPageProps {
  title: string;
  onRefresh: () => Promise<unknown>;
  children: ReactNode;
}

/** The frame around the file of a professional or an organisation. */
export function DossierPage({ title, onRefresh, children }: DossierPageProps) {
  const pickLocalized = usePickLocalized();
  const onboarding = useOnboardingState();
  // Whoever isn't approved yet can't leave this page for the home page, where these things stand otherwise.
  const waysOut: PageAction[] = [
    {
      label: pickLocalized('Informations personnelles', 'Personal information'),
      icon: <IcOutlinePerson />,
      onPress: () => push('/personal-info'),
    },
    {
      label: pickLocalized('Aide et support', 'Help and support'),
      icon: <IcRoundSupportAgent />,
      onPress: () => push('/support'),
    },
    {
      label: pickLocalized('Se déconnecter', 'Sign out'),
      icon: <IcRoundLogout />,
      onPress: () => void askToSignOut(),
    },
  ];
  return (
    <SimplePage
      title={title}
      onRefresh={onRefresh}
      wide
      icons={
        <>
          <IconButton
            label={pickLocalized('Mes paiements (Kelapo)', 'My payments (Kelapo)')}
            icon={<IcOutlineAccountBalanceWallet />}
            onPress={() => push('/payments/kelapo')}
          />
          <IconButton
            label={pickLocalized('Sécurité du compte', 'Account security')}
            icon={<IcOutlineSecurity />}
            onPress={() => push('/mfa')}
          />
        </>
      }
      menu={onboarding?.approved === false ? waysOut : undefined}
    >
      {children}
    </SimplePage>
  );
}

/** Who has waited here for an approval that hasn't led her on yet. */
const waitsForApproval = 'tuvela.newly_approved';

/**
 * The approval comes while the application is open, which only looks for it when it starts, or while it is closed.
 * Whoever then finds herself here again must still find the way on.
 */
export function StartWorking({ status }: { status: string | null }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const onboarding = useOnboardingState();
  const isWaiting = onboarding?.approved === false;
  useEffect(() => {
    if (isWaiting) writePreference(waitsForApproval, signedInUserId());
  }, [isWaiting]);
  useWhileOpen(() => () => writePreference(waitsForApproval, ''));
  const isNews = isWaiting || (onboarding && readPreference(waitsForApproval) === userIdOrNull());

  async function start() {
    // Everything that depends on the approval is read again, or the home page would still call her uncertified.
    await Promise.all(
      [onboardingStateProvider, homeSummaryProvider, workspaceAccessProvider].map(({ queryKey }) =>
        holders.invalidateQueries({ queryKey }),
      ),
    );
    goTo('/');
  }
  return (
    isNews &&
    status === 'VERIFIED' && <PrimaryButton label={pickLocalized('Commencer', 'Start')} onPress={start} />
  );
}
