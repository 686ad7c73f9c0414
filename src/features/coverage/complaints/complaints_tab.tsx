import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundReply from '~icons/ic/round-reply';
import type { CoverageComplaintRow } from '../../../../contract/coverage/console';
import type { ComplaintStatus } from '../../../../contract/coverage/my_coverage';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptText } from '../../../core/form/text_prompts';
import { explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { complaintsProvider, isOpenComplaint } from './complaints';

/** As whoever has to answer reads them. */
const { label: statusLabel } = vocabulary<ComplaintStatus>({
  OPEN: ['À traiter', 'To answer'],
  IN_PROGRESS: ['En cours', 'In progress'],
  ANSWERED: ['Répondue', 'Answered'],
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
            {rows.map((row) => (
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
  const facts = [member_number ?? '—', by ?? '', format.date(created_at)].join(' • ');
  return (
    <ListRow
      title={`${subject} • ${status}`}
      subtitle={
        <>
          {[facts, message, answer && `→ ${answer}`].filter(Boolean).join('\n')}
          <InWords>{statusLabel(pickLocalized, status)}</InWords>
        </>
      }
      action={
        isOpenComplaint(complaint) && (
          <AnswerButton key={answer} complaint={complaint} organisationId={organisationId} />
        )
      }
    />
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
    <IconButton
      label={pickLocalized('Répondre', 'Answer')}
      icon={<IcRoundReply />}
      onPress={() => void answerComplaint()}
    />
  );
}
