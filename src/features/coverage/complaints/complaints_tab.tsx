import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundReply from '~icons/ic/round-reply';
import type { CoverageComplaintRow } from '../../../../contract/coverage/console';
import type { ComplaintStatus } from '../../../../contract/coverage/my_coverage';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptText } from '../../../core/form/text_prompts';
import { explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { putFirst } from '../../../core/state/put_first';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { complaintsProvider, isOpenComplaint } from './complaints';

/** As whoever has to answer reads them. */
const statuses = vocabulary<ComplaintStatus>({
  OPEN: ['À traiter', 'To answer', 'orange'],
  IN_PROGRESS: ['En cours', 'In progress', 'blue'],
  ANSWERED: ['Répondue', 'Answered', 'teal'],
  CLOSED: ['Clôturée', 'Closed'],
});

const explainAnswer = refusalSentences({
  ALREADY_DECIDED: ['Cette réclamation est déjà close.', 'This complaint has already been closed.'],
});

/** What members complain about to their insurer or mutual, and its answers. */
export function ComplaintsTab({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const complaints = useQuery(complaintsProvider(organisationId));
  return (
    <PageBody onRefresh={complaints.refetch} wide>
      <CoverageContent
        of={complaints}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune réclamation.', 'No complaint.')}
        emptyHint={pickLocalized(
          'Ce que vos adhérents vous écrivent depuis leur carte apparaît ici.',
          'What your members write to you from their cards appears here.',
        )}
      >
        {(rows) => (
          <CardColumns>
            {putFirst(rows, isOpenComplaint).map((row) => (
              <ComplaintCard key={row.id} complaint={row} organisationId={organisationId} />
            ))}
          </CardColumns>
        )}
      </CoverageContent>
    </PageBody>
  );
}

interface ComplaintCardProps {
  complaint: CoverageComplaintRow;
  organisationId: string;
}

function ComplaintCard({ complaint, organisationId }: ComplaintCardProps) {
  const { subject, status, member_number, by, created_at, message, answer } = complaint;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <ItemCard
      title={subject}
      subtitle={[member_number ?? '—', by ?? '', format.date(created_at)].join(' • ')}
    >
      <StatusChip label={statuses.label(pickLocalized, status)} tone={statuses.tone(status)} />
      <p>{message}</p>
      {answer && <p>{`→ ${answer}`}</p>}
      {isOpenComplaint(complaint) && (
        <AnswerButton key={answer} complaint={complaint} organisationId={organisationId} />
      )}
    </ItemCard>
  );
}

/** A new answer takes the place of the one that she has read, and of no colleague's. */
function AnswerButton({ complaint, organisationId }: ComplaintCardProps) {
  const { id, message, answer } = complaint;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const list = complaintsProvider(organisationId);
  const join = useJoinedChanges({ answer: answer ?? '' }, (_name, value) => ({
    label: ['Réponse', 'Answer'],
    value,
  }));
  const answerComplaint = () =>
    promptText({
      keptAs: `coverage_complaint ${id}`,
      title: pickLocalized('Réponse', 'Answer'),
      about: message,
      label: pickLocalized('Votre réponse', 'Your answer'),
      required: true,
      explain: explainingClashes(explainAnswer),
      async send(written) {
        const now = (await holders.fetchQuery(list)).find((row) => row.id === id);
        join({ answer: written }, { answer: now?.answer ?? '' });
        try {
          await callAppRpc('answer_coverage_complaint', {
            p_complaint: id,
            p_answer: written,
            p_close: false,
          });
        } finally {
          void holders.invalidateQueries(list);
        }
      },
    });
  return (
    <TonalButton
      label={pickLocalized('Répondre', 'Answer')}
      icon={<IcRoundReply />}
      onPress={() => void answerComplaint()}
    />
  );
}
