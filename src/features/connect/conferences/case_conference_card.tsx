import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineChat from '~icons/ic/outline-chat';
import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcRoundGroupAdd from '~icons/ic/round-group-add';
import IcRoundGroups from '~icons/ic/round-groups';
import IcRoundHowToReg from '~icons/ic/round-how-to-reg';
import IcRoundTaskAlt from '~icons/ic/round-task-alt';
import IcRoundVideocam from '~icons/ic/round-videocam';
import type { CaseConferenceRow } from '../../../../contract/connect/conferences';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { callAppRpc } from '../../../core/backend/backend';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, push, pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { countBadgeText } from '../../../core/ui/facts/count_badge';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { notStartedText } from '../../calls/call_texts';
import { callConversation, whyNoCallElsewhere } from '../../calls/start_call';
import styles from './case_conference_card.module.css';
import { CloseConferenceDialog } from './close_conference_dialog';
import { ColleaguePickerSheet } from './colleague_picker_sheet';
import { caseConferencesProvider } from './conferences';
import { ConsentRequestDialog } from './consent_request_dialog';
import { SharedRecordsPage } from './shared_records_page';

/** Without a call that opens there is neither sound nor picture. */
const whyNoMeeting: typeof whyNoCallElsewhere = (result) =>
  whyNoCallElsewhere({ ...result, simulated: true });

/** One case, with everything that can be done about it. */
export function CaseConferenceCard({ conference }: { conference: CaseConferenceRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { title, description, scheduled_at, unread, closed, participants } = conference;
  const badge = countBadgeText(unread ?? 0);
  return (
    <ItemCard
      leading={<IcRoundGroups aria-hidden="true" />}
      title={title}
      subtitle={
        scheduled_at && (
          <span className={styles.meeting}>
            {labelled(pickLocalized, ['Réunion', 'Meeting'], format.dateTime(scheduled_at))}
          </span>
        )
      }
      trailing={
        (badge || closed) && (
          <>
            {badge && (
              <span className={styles.badge}>
                {badge}
                <span className={hidden.hidden}> {pickLocalized('non lus', 'unread')}</span>
              </span>
            )}
            {closed && <StatusChip label={pickLocalized('Clôturée', 'Closed')} tone="grey" />}
          </>
        )
      }
    >
      {description && <Description text={description} />}
      <ul className={styles.participants}>
        {participants?.map(({ name, photo }, index) => (
          <li key={index}>
            <PersonAvatar photoPath={photo} initials={nameInitials(name ?? '')} radius={12} />
            {name}
          </li>
        ))}
      </ul>
      <Actions conference={conference} />
    </ItemCard>
  );
}

/** About as much as three lines hold. */
const shortText = 120;

/** The case in a few lines; a longer one is read in full where somebody asks for it. */
function Description({ text }: { text: string }) {
  const pickLocalized = usePickLocalized();
  const [isWhole, setWhole] = useState(false);
  return (
    <>
      <p className={isWhole ? styles.whole : styles.description}>{text}</p>
      {(text.length > shortText || text.includes('\n')) && (
        <div className={styles.more}>
          <TextButton
            label={
              isWhole ? pickLocalized('Réduire', 'Show less') : pickLocalized('Lire la suite', 'Read more')
            }
            expanded={isWhole}
            onPress={() => setWhole(!isWhole)}
          />
        </div>
      )}
    </>
  );
}

function Actions({ conference }: { conference: CaseConferenceRow }) {
  const { conversation_id: id, closed, mine } = conference;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();

  const startConferenceVideoMeeting = useMutation({
    mutationFn: () => callConversation(id, true, () => isPageOpen(page), whyNoMeeting),
    onSuccess: (why) => why && showMessageSnack(text(why)),
    onError: (failure) => isPageOpen(page) && showMessageSnack(text(notStartedText(failure))),
  });
  const requestConferenceConsent = useMutation({
    mutationFn: () => holders.fetchQuery(authorisedPatientsProvider),
    onSuccess: (patients) => {
      if (!isPageOpen(page)) return;
      void pushView(<ConsentRequestDialog conversationId={id} patients={patients} />, 'dialog');
    },
    onError: showErrorSnack,
  });

  const inviteToCaseConference = () =>
    pushView(
      <ColleaguePickerSheet
        send={async (colleagues) => {
          const p_invitees = colleagues.map((colleague) => colleague.id);
          await callAppRpc('invite_to_case_conference', { p_conv: id, p_invitees });
          void holders.invalidateQueries(caseConferencesProvider);
        }}
      />,
      'sheet',
    );

  return (
    <>
      <div className={styles.main}>
        <TonalButton
          label={pickLocalized('Discussion', 'Discussion')}
          icon={<IcOutlineChat />}
          onPress={() => push(`/connect/${encodeURIComponent(id)}`)}
        />
        {!closed && (
          <TonalButton
            label={pickLocalized('Lancer la visioconférence', 'Start the video meeting')}
            icon={<IcRoundVideocam />}
            busy={startConferenceVideoMeeting.isPending}
            onPress={() => startConferenceVideoMeeting.mutate()}
          />
        )}
      </div>
      <div className={styles.more}>
        <TextButton
          label={pickLocalized('Dossiers présentés', 'Patient records')}
          icon={<IcOutlineFolderShared />}
          onPress={() => pushView(<SharedRecordsPage conversationId={id} />)}
        />
        {!closed && (
          <>
            <TextButton
              label={pickLocalized('Ajouter un patient (accord)', 'Add a patient (consent)')}
              icon={<IcRoundHowToReg />}
              busy={requestConferenceConsent.isPending}
              onPress={() => requestConferenceConsent.mutate()}
            />
            <TextButton
              label={pickLocalized('Inviter', 'Invite')}
              icon={<IcRoundGroupAdd />}
              onPress={inviteToCaseConference}
            />
          </>
        )}
        {!closed && mine && (
          <TextButton
            label={pickLocalized('Clôturer', 'Close')}
            icon={<IcRoundTaskAlt />}
            onPress={() => pushView(<CloseConferenceDialog conversationId={id} />, 'dialog')}
          />
        )}
      </div>
    </>
  );
}
