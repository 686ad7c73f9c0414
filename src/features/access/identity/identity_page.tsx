import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useEffect, useState } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineHourglassTop from '~icons/ic/outline-hourglass-top';
import IcOutlineReport from '~icons/ic/outline-report';
import IcOutlineSecurity from '~icons/ic/outline-security';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundLogout from '~icons/ic/round-logout';
import IcRoundRefresh from '~icons/ic/round-refresh';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { identityStatusColor, identityStatusLabel } from '../../../core/account/identity_status';
import { type IdentityStatus, onboardingStateProvider } from '../../../core/account/onboarding';
import { goTo, push } from '../../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { labelled } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { Card } from '../../../core/ui/lists/card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { identityOverviewProvider } from '../account_security/identity_overview';
import { AgentQuestion, PossibleAccountCard } from '../account_security/recovery_sections';
import { askToSignOut } from '../ask_to_sign_out';
import { identityStatusExplanation, isAwaitingDocument } from './identity_explanation';
import { lookForNews } from './identity_news';
import styles from './identity_page.module.css';
import { rememberSeenStatus } from './seen_status';
import { UnsentDocumentNote, useUnsentDocument } from './unsent_document';

/** Where the check of the person's identity stands. Whoever isn't verified yet may have to wait here. */
export function IdentityPage() {
  const pickLocalized = usePickLocalized();
  const onboarding = useQuery(onboardingStateProvider);
  const holders = useQueryClient();
  const [isLooking, setLooking] = useState(false);

  async function refresh() {
    setLooking(true);
    try {
      const overview = await holders
        .fetchQuery({ ...identityOverviewProvider, staleTime: 0 })
        .catch(() => undefined);
      const isAsked = overview?.recovery_requests?.some(({ status }) => status === 'INFO_REQUESTED');
      if (!onboarding.data) await onboarding.refetch();
      else if (!(await lookForNews()) && !isAsked)
        showMessageSnack(pickLocalized('Rien de nouveau pour le moment.', 'Nothing new yet.'));
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setLooking(false);
    }
  }

  return (
    <SimplePage
      title={pickLocalized("Vérification d'identité", 'Identity verification')}
      icons={
        <>
          <IconButton
            label={pickLocalized("Déclencher l'urgence", 'Trigger emergency')}
            icon={<IcRoundEmergency />}
            danger
            onPress={() => push('/emergency')}
          />
          <IconButton
            label={pickLocalized('Sécurité du compte', 'Account security')}
            icon={<IcOutlineSecurity />}
            onPress={() => push('/mfa')}
          />
          <IconButton
            label={pickLocalized('Actualiser', 'Refresh')}
            icon={<IcRoundRefresh />}
            disabled={isLooking}
            onPress={refresh}
          />
          <IconButton
            label={pickLocalized('Se déconnecter', 'Sign out')}
            icon={<IcRoundLogout />}
            onPress={() => void askToSignOut()}
          />
        </>
      }
    >
      <AsyncContent of={onboarding}>
        {({ identityStatus }) => <Standing status={identityStatus} />}
      </AsyncContent>
    </SimplePage>
  );
}

const icons: Partial<Record<IdentityStatus, ReactNode>> = {
  verified: <IcRoundVerifiedUser />,
  submitted: <IcOutlineHourglassTop />,
  toConfirm: <IcOutlineHourglassTop />,
  notSubmitted: <IcOutlineBadge />,
};

/** What holds the check up, where the person waits for its end. */
function WhatAgentsAsk() {
  const { data: overview } = useQuery(identityOverviewProvider);
  return (
    overview && (
      <>
        <AgentQuestion overview={overview} reason="OTHER" />
        <PossibleAccountCard overview={overview} />
      </>
    )
  );
}

function Standing({ status }: { status: IdentityStatus }) {
  const pickLocalized = usePickLocalized();
  const label = identityStatusLabel(pickLocalized, status);
  const unsent = useUnsentDocument();
  useEffect(() => void rememberSeenStatus(status), [status]);
  return (
    <>
      <Card>
        <div className={styles.status} style={toneStyle(identityStatusColor(status))}>
          <span className={styles.icon} aria-hidden="true">
            {icons[status] ?? <IcOutlineReport />}
          </span>
          <h2 className={styles.label} aria-label={labelled(pickLocalized, ['Statut', 'Status'], label)}>
            {label}
          </h2>
        </div>
        <p>{identityStatusExplanation(pickLocalized, status)}</p>
        {status !== 'verified' && (
          <p className={styles.note}>
            {pickLocalized(
              "Le badge « vérifié » s'affichera une fois tous les contrôles terminés.",
              'The "verified" badge will appear once all checks are complete.',
            )}
          </p>
        )}
      </Card>
      {status !== 'verified' && <WhatAgentsAsk />}
      <UnsentDocumentNote unsent={unsent} />
      {isAwaitingDocument(status) && unsent !== 'onItsWay' && (
        <PrimaryButton
          label={pickLocalized("Ajouter ma pièce d'identité", 'Add my identity document')}
          icon={<IcOutlineBadge />}
          onPress={() => push('/identity/submit')}
        />
      )}
      {status === 'verified' && (
        <PrimaryButton label={pickLocalized('Continuer', 'Continue')} onPress={() => goTo('/')} />
      )}
      <OutlinedButton
        label={pickLocalized('Mon dossier médical', 'My medical record')}
        onPress={() => push('/records')}
      />
      <OutlinedButton
        label={pickLocalized('Identité et sécurité du compte', 'Identity and account security')}
        onPress={() => push('/identity/account')}
      />
      {(status === 'suspended' || status === 'rejected') && (
        <OutlinedButton
          label={pickLocalized('Aide et support', 'Help and support')}
          onPress={() => push('/support')}
        />
      )}
    </>
  );
}
