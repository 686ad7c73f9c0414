import { useQuery } from '@tanstack/react-query';
import IcRoundGroupAdd from '~icons/ic/round-group-add';
import IcRoundInfo from '~icons/ic/round-info';
import { push, pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { CaseConferenceCard } from './case_conference_card';
import { caseConferencesProvider } from './conferences';
import { NewCaseConferencePage } from './new_case_conference_page';

/** The cases that a professional discusses with colleagues. */
export function CaseConferencesPage() {
  const pickLocalized = usePickLocalized();
  const conferences = useQuery(caseConferencesProvider);

  async function openNewConferenceForm() {
    const conversationId = await pushView<string>(<NewCaseConferencePage />);
    if (conversationId) void push(`/connect/${encodeURIComponent(conversationId)}`);
  }

  return (
    <SimplePage
      title={pickLocalized('Concertations médicales', 'Case conferences')}
      onRefresh={conferences.refetch}
      wide
    >
      <InfoNote icon={<IcRoundInfo />} tone="blue">
        {pickLocalized(
          "Réunissez des confrères autour d'un cas : invitez des médecins (spécialistes ou non), échangez par messages et retrouvez-vous en visioconférence. Sans patient choisi, présentez le cas sans identité.",
          'Bring colleagues together around a case: invite doctors (specialists or not), discuss by message and meet by video. Without a chosen patient, present the case without identity.',
        )}
      </InfoNote>
      <AsyncContent
        of={conferences}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized("Aucune concertation pour l'instant.", 'No conference yet.')}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((conference) => (
              <CaseConferenceCard key={conference.conversation_id} conference={conference} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Nouvelle concertation', 'New conference')}
          icon={<IcRoundGroupAdd />}
          onPress={openNewConferenceForm}
        />
      </BottomBar>
    </SimplePage>
  );
}
