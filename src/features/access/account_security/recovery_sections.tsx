import { useMutation, useQueryClient } from '@tanstack/react-query';
import IcRoundHelpOutline from '~icons/ic/round-help-outline';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundManageAccounts from '~icons/ic/round-manage-accounts';
import type { RecoveryReason, RecoveryRequestRow } from '../../../../contract/access/account_security';
import { showErrorSnack } from '../../../core/navigation/snack';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { recoveryRequestStatusLabel } from './account_labels';
import { answerAgent, cancelAccountRecovery, requestAccountRecovery } from './account_recovery';
import styles from './account_security.module.css';
import {
  hasOpenRecoveryRequest,
  type IdentityOverview,
  identityOverviewProvider,
  isOpenRequest,
} from './identity_overview';

/** Told only that another account may be hers; whose it is stays hidden until an agent has looked. */
export function PossibleAccountCard({ overview }: { overview: IdentityOverview }) {
  const pickLocalized = usePickLocalized();
  if (!overview.possible_existing_account) return null;
  return (
    <section className={styles.match} style={toneStyle('orange')}>
      <h2 className={styles.matchTitle}>
        {pickLocalized('Vous avez peut-être déjà un compte Tuvela', 'You may already have a Tuvela account')}
      </h2>
      <p>
        {pickLocalized(
          "Des informations ressemblent à celles d'un compte existant. Par sécurité, aucune information sur ce compte n'est affichée. La validation de votre identité attend l'examen d'un agent ; vos données sont conservées et l'urgence reste toujours disponible.",
          "Some details look like those of an existing account. For security, nothing about that account is shown. Your identity validation waits for an agent's review; your data is kept and emergency always remains available.",
        )}
      </p>
      {!hasOpenRecoveryRequest(overview) && (
        <PrimaryButton
          icon={<IcRoundManageAccounts />}
          label={pickLocalized(
            "C'est mon ancien compte : le récupérer",
            'It is my former account: recover it',
          )}
          onPress={() => requestAccountRecovery('MATCH_DETECTED')}
        />
      )}
    </section>
  );
}

/** What an agent still has to know before she can decide on a recovery. */
export function AgentQuestion({ overview, reason }: { overview: IdentityOverview; reason: RecoveryReason }) {
  const pickLocalized = usePickLocalized();
  const asked = overview.recovery_requests?.find(({ status }) => status === 'INFO_REQUESTED');
  if (!asked) return null;
  return (
    <section className={styles.match} style={toneStyle('orange')}>
      <h2 className={styles.matchTitle}>
        {pickLocalized(
          'Un agent vous pose une question sur votre demande',
          'An agent has a question about your request',
        )}
      </h2>
      {asked.user_note && <p>{asked.user_note}</p>}
      <PrimaryButton
        label={pickLocalized('Répondre', 'Answer')}
        onPress={() => answerAgent({ request: asked, reason })}
      />
    </section>
  );
}

export function RecoverySection({ overview }: { overview: IdentityOverview }) {
  const pickLocalized = usePickLocalized();
  const requests = overview.recovery_requests ?? [];
  return (
    <>
      {requests.length > 0 && (
        <SectionCard
          icon={<IcRoundHistory />}
          title={pickLocalized('Mes demandes de récupération', 'My recovery requests')}
        >
          {requests.map((request) => (
            <RecoveryRequestLine key={request.id} request={request} />
          ))}
        </SectionCard>
      )}
      {!hasOpenRecoveryRequest(overview) && (
        <TextButton
          icon={<IcRoundHelpOutline />}
          label={pickLocalized(
            "J'ai déjà un compte Tuvela et je veux le récupérer",
            'I already have a Tuvela account and want to recover it',
          )}
          onPress={() => requestAccountRecovery('OTHER')}
        />
      )}
    </>
  );
}

function RecoveryRequestLine({ request }: { request: RecoveryRequestRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const cancel = useMutation({
    mutationFn: () => cancelAccountRecovery(request),
    onSuccess: () => holders.invalidateQueries(identityOverviewProvider),
    onError: showErrorSnack,
  });
  const day = parseDateText(request.created_at);
  return (
    <ListRow
      title={recoveryRequestStatusLabel(pickLocalized, request.status)}
      subtitle={[day && format.date(day), request.user_note].filter(Boolean).join('\n')}
      action={
        isOpenRequest(request) && (
          <TextButton
            label={pickLocalized('Annuler', 'Cancel')}
            busy={cancel.isPending}
            onPress={() => cancel.mutate()}
          />
        )
      }
    />
  );
}
