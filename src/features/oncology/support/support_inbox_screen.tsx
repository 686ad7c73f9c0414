import { useQuery } from '@tanstack/react-query';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundCall from '~icons/ic/round-call';
import {
  type OwnSupportOrganisationRow,
  type SupportAnswer,
  type SupportInboxRow,
  supportAnswers,
} from '../../../../contract/oncology/support';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording, type Wording } from '../../../core/text/wording';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from '../network/oncology_cards.module.css';
import { supportInboxProvider } from './support';
import { SupportResponseDialog } from './support_response_dialog';
import { supportHelpTypeLabel, supportRequestStatusLabel, supportStatuses } from './support_words';

/** What patients have asked an organisation for, with what they have agreed to share. */
export function SupportInboxScreen({ organisation }: { organisation: OwnSupportOrganisationRow }) {
  const pickLocalized = usePickLocalized();
  const requests = useQuery(supportInboxProvider(organisation.id));
  return (
    <SimplePage title={organisation.name} wide>
      <AsyncContent of={requests}>
        {(rows) => (
          <>
            <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
              {pickLocalized(
                "Le patient a accepté de vous transmettre son nom et son téléphone. Aucune donnée médicale n'est partagée ici. Chaque consultation de cette liste est tracée.",
                'The patient agreed to share their name and phone number with you. No medical data is shared here. Each view of this list is logged.',
              )}
            </InfoNote>
            {rows.length === 0 && <p>{pickLocalized('Aucune demande.', 'No request.')}</p>}
            <CardColumns>
              {rows.map((request) => (
                <RequestCard key={request.id} organisationId={organisation.id} request={request} />
              ))}
            </CardColumns>
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

const answerLabels: Record<SupportAnswer, Wording> = {
  ACCEPTED: ['Accepter', 'Accept'],
  DECLINED: ['Refuser', 'Decline'],
  CLOSED: ['Terminer', 'Close'],
};

function RequestCard({ organisationId, request }: { organisationId: string; request: SupportInboxRow }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const respondToSupportRequest = (answer: SupportAnswer) =>
    void pushView(<SupportResponseDialog {...{ organisationId, request, answer }} />, 'dialog');
  const { contact_name, contact_phone, help_type, created_at, message, response_note, status } = request;
  return (
    <ItemCard
      title={contact_name}
      subtitle={`${supportHelpTypeLabel(pickLocalized, help_type)} · ${format.date(created_at)}`}
      trailing={
        <StatusChip
          label={supportRequestStatusLabel(pickLocalized, status)}
          tone={supportStatuses.tone(status)}
        />
      }
    >
      {message && <p>{`«\u00a0${message}\u00a0»`}</p>}
      {response_note && (
        <p className={styles.aside}>{labelled(pickLocalized, ['Réponse', 'Answer'], response_note)}</p>
      )}
      <div className={styles.ways}>
        <LinkButton icon={<IcRoundCall />} label={contact_phone} href={`tel:${contact_phone}`} />
        {supportAnswers[status]?.map((answer) => {
          const Look = answer === 'ACCEPTED' ? TonalButton : TextButton;
          return (
            <Look
              key={answer}
              label={text(answerLabels[answer])}
              danger={answer === 'DECLINED'}
              onPress={() => respondToSupportRequest(answer)}
            />
          );
        })}
      </div>
    </ItemCard>
  );
}
