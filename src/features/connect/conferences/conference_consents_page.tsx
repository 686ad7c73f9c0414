import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundInfo from '~icons/ic/round-info';
import IcRoundLock from '~icons/ic/round-lock';
import type { ConferenceConsentRow } from '../../../../contract/connect/conferences';
import { callAppRpc } from '../../../core/backend/backend';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from './conference_consents_page.module.css';
import { conferenceConsentsProvider } from './conferences';

const answers = vocabulary(
  {
    ACCEPTED: ['Accepté', 'Accepted', 'green', IcRoundCheck],
    ENDED: ['Concertation terminée', 'Conference over', 'grey', IcRoundLock],
  },
  ['Refusé', 'Declined', 'grey', IcRoundBlock],
);

/** Where a patient decides which colleagues of her doctor see her record. */
export function ConferenceConsentsPage() {
  const pickLocalized = usePickLocalized();
  const consents = useQuery(conferenceConsentsProvider);
  return (
    <SimplePage
      title={pickLocalized('Accord pour une concertation', 'Case conference consent')}
      onRefresh={consents.refetch}
    >
      <InfoNote icon={<IcRoundInfo />} tone="blue">
        {pickLocalized(
          'Votre médecin souhaite discuter de votre cas avec des confrères. Si vous acceptez, ils verront un résumé de votre dossier (allergies, antécédents, traitements, analyses récentes) pendant cette concertation seulement. Vous pouvez retirer votre accord à tout moment.',
          'Your doctor wants to discuss your case with colleagues. If you agree, they will see a summary of your record (allergies, history, treatments, recent results) during this conference only. You can withdraw at any time.',
        )}
      </InfoNote>
      <AsyncContent
        of={consents}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune demande.', 'No request.')}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((consent) => (
              <ConsentCard key={consent.id} consent={consent} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function ConsentCard({ consent }: { consent: ConferenceConsentRow }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { id, title, requested_by, purpose, patient_name, doctors, status } = consent;
  const answerConferenceConsent = useMutation({
    mutationFn: (p_accept: boolean) =>
      callAppRpc('answer_conference_consent', { p_id: String(id), p_accept }),
    onSuccess: () => holders.invalidateQueries(conferenceConsentsProvider),
    onError: showErrorSnack,
  });
  const isSending = (accept: boolean) =>
    answerConferenceConsent.isPending && answerConferenceConsent.variables === accept;
  return (
    <ItemCard
      title={title}
      subtitle={[
        patient_name && pickLocalized(`Pour ${patient_name}`, `For ${patient_name}`),
        `${pickLocalized('Demandé par', 'Requested by')} ${requested_by}`,
      ]
        .filter(Boolean)
        .join('\n')}
    >
      <p>{purpose}</p>
      {doctors && doctors.length > 0 && (
        <p className={styles.doctors}>{labelled(pickLocalized, 'Participants', doctors.join(', '))}</p>
      )}
      {status === 'PENDING' ? (
        <div className={buttons.pair}>
          <OutlinedButton
            label={pickLocalized('Refuser', 'Decline')}
            busy={isSending(false)}
            disabled={isSending(true)}
            onPress={() => answerConferenceConsent.mutate(false)}
          />
          <PrimaryButton
            label={pickLocalized("J'accepte", 'I agree')}
            busy={isSending(true)}
            disabled={isSending(false)}
            onPress={() => answerConferenceConsent.mutate(true)}
          />
        </div>
      ) : (
        <div>
          <StatusChip
            label={answers.label(pickLocalized, status)}
            tone={answers.tone(status)}
            icon={answers.icon(status)}
          />
        </div>
      )}
      {status === 'ACCEPTED' && (
        <OutlinedButton
          label={pickLocalized('Retirer mon accord', 'Withdraw')}
          busy={answerConferenceConsent.isPending}
          onPress={() => answerConferenceConsent.mutate(false)}
        />
      )}
    </ItemCard>
  );
}
