import { useQueryClient } from '@tanstack/react-query';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundEvent from '~icons/ic/round-event';
import {
  type CaseConferenceRow,
  longestSubject,
  longestSummary,
} from '../../../../contract/connect/conferences';
import { shortestNote } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { entriesOf } from '../../../core/form/answer_list';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { textOf } from '../../../core/form/text_answer';
import { pushView } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { MultiChoiceChips } from '../../../core/ui/fields/multi_choice_chips';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { inboxProvider } from '../inbox/inbox';
import { ColleaguePickerSheet } from './colleague_picker_sheet';
import { type Colleague, caseConferencesProvider } from './conferences';

const mostDaysAhead = 180;

const questions = [
  {
    kind: 'text',
    name: 'subject',
    label: ['Sujet (ex. complication après une chirurgie)', 'Subject (e.g. complication after surgery)'],
    required: true,
    most: longestSubject,
  },
  {
    kind: 'text',
    name: 'summary',
    label: ['Résumé du cas (sans identité du patient)', 'Case summary (without patient identity)'],
    lines: 5,
    most: longestSummary,
  },
  { kind: 'own', name: 'meeting', view: <MeetingField />, read: (value) => textOf(value) || null },
  { kind: 'own', name: 'invited', view: <InvitedField />, read: (value) => entriesOf<Colleague>(value) },
] as const satisfies Questions;

interface NewConference {
  p_title: string;
  p_description: string;
  p_invitees: string[];
  p_scheduled_at: string | null;
}

const isSame = (row: CaseConferenceRow, sent: NewConference) =>
  row.mine && row.title === sent.p_title && (row.description ?? '') === sent.p_description;

/** Asks for a case and who is to discuss it; closes with the id of their conversation. */
export function NewCaseConferencePage() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <SimplePage title={pickLocalized('Nouvelle concertation', 'New case conference')}>
      <FormTask
        name="new case conference"
        about={null}
        questions={questions}
        submitLabel={pickLocalized('Créer et inviter', 'Create and invite')}
        isReady={({ subject, invited }) => subject.length >= shortestNote && invited.length > 0}
        save={async ({ subject, summary, meeting, invited }, { createOnce }) => {
          const sent: NewConference = {
            p_title: subject,
            p_description: summary,
            p_invitees: invited.map(({ id }) => id),
            p_scheduled_at: meeting,
          };
          const { conversation_id } = await createOnce(
            {
              list: caseConferencesProvider,
              rowsOf: (rows) => rows,
              isSame,
              idOf: (row) => row.conversation_id,
              create: async (conference) => ({
                conversation_id: await callAppRpc('create_case_conference', conference),
              }),
            },
            sent,
          );
          void holders.invalidateQueries(caseConferencesProvider);
          void holders.invalidateQueries(inboxProvider);
          return conversation_id;
        }}
      />
    </SimplePage>
  );
}

function MeetingField() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { value, change } = useFormField('meeting');
  const meeting = textOf(value);

  async function pickConferenceMeetingTime() {
    const evening = localNow();
    evening.setHours(18, 0, 0, 0);
    const picked = await pickDateTime(meeting ? new Date(meeting) : evening, {
      first: formatIsoDate(localNow()),
      last: formatIsoDate(dayFrom(localNow(), mostDaysAhead)),
    });
    if (picked) change(picked.toISOString());
  }

  return (
    <OutlinedButton
      label={
        meeting
          ? format.dateTime(meeting)
          : pickLocalized('Date de la réunion (facultatif)', 'Meeting date (optional)')
      }
      icon={<IcRoundEvent />}
      onPress={pickConferenceMeetingTime}
    />
  );
}

function InvitedField() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('invited');
  const invited = entriesOf<Colleague>(value);

  async function chooseConferenceInvitees() {
    const chosen = await pushView<Colleague[]>(<ColleaguePickerSheet chosen={invited} />, 'sheet');
    if (chosen) change(chosen);
  }

  return (
    <>
      <SectionTitle
        title={pickLocalized('Confrères invités', 'Invited colleagues')}
        action={<TextButton label={pickLocalized('Choisir', 'Choose')} onPress={chooseConferenceInvitees} />}
      />
      {invited.length > 0 && (
        <MultiChoiceChips
          label={pickLocalized('Confrères invités', 'Invited colleagues')}
          isLabelHidden
          options={invited.map(({ id, name }) => ({ value: id, label: name, icon: <IcRoundClose /> }))}
          values={invited.map(({ id }) => id)}
          onChange={(ids) => change(invited.filter(({ id }) => ids.includes(id)))}
        />
      )}
    </>
  );
}
