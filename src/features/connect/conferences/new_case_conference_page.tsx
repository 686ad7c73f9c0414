import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundEvent from '~icons/ic/round-event';
import type { CaseConferenceRow } from '../../../../contract/connect/conferences';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import type { JsonMap } from '../../../core/backend/json_map';
import { entriesOf } from '../../../core/form/answer_list';
import { createFormMap, type FormMap } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { MultiChoiceChips } from '../../../core/ui/fields/multi_choice_chips';
import { TextField } from '../../../core/ui/fields/text_field';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { inboxProvider } from '../inbox/inbox';
import { ColleaguePickerSheet } from './colleague_picker_sheet';
import { type Colleague, caseConferencesProvider } from './conferences';

const keptAs = 'new case conference';
const mostDaysAhead = 180;

interface NewConference {
  p_title: string;
  p_description: string;
  p_invitees: string[];
  p_scheduled_at: string | null;
}

/** Creates a conference once, also when the answer to an earlier try was lost, and answers its conversation. */
function conferenceCreation(holders: QueryClient, form: FormMap) {
  const isSame = (row: CaseConferenceRow, sent: NewConference) =>
    row.mine && row.title === sent.p_title && (row.description ?? '') === sent.p_description;
  let id: string | undefined;
  const create = createOnce({
    holders,
    list: caseConferencesProvider,
    rowsOf: (rows) => rows,
    isSame,
    create: async (sent: NewConference) => {
      id = String(await callAppRpc('create_case_conference', sent));
    },
    memory: {
      read: () => (form.values().tries ?? null) as OpenTries<CaseConferenceRow, NewConference> | null,
      write: (tries) => form.change({ tries }),
    },
  });
  return async (sent: NewConference): Promise<string | undefined> => {
    await create(sent);
    const existing = () => holders.getQueryData(caseConferencesProvider.queryKey);
    return id ?? existing()?.find((row) => isSame(row, sent))?.conversation_id;
  };
}

/** Asks for a case and who is to discuss it; closes with the id of their conversation. */
export function NewCaseConferencePage() {
  const pickLocalized = usePickLocalized();
  const kept = useKeptAnswers(keptAs);
  return (
    <SimplePage title={pickLocalized('Nouvelle concertation', 'New case conference')}>
      {kept ? <ConferenceForm kept={kept} /> : <Spinner label={pickLocalized('Chargement…', 'Loading…')} />}
    </SimplePage>
  );
}

function ConferenceForm({ kept }: { kept: JsonMap }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const [form] = useState(() => createFormMap({}, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const values = useStore(form.state, (state) => state.values);
  const [create] = useState(() => conferenceCreation(holders, form));
  const [subject, summary, meeting] = [values.subject, values.summary, values.meeting].map(textOf) as [
    string,
    string,
    string,
  ];
  const invited = entriesOf<Colleague>(values.invited);

  async function pickConferenceMeetingTime() {
    const [evening, last] = [new Date(), new Date()];
    evening.setHours(18, 0, 0, 0);
    last.setDate(last.getDate() + mostDaysAhead);
    const picked = await pickDateTime(meeting ? new Date(meeting) : evening, {
      first: formatIsoDate(new Date()),
      last: formatIsoDate(last),
    });
    if (picked) form.change({ meeting: picked.toISOString() });
  }

  async function chooseConferenceInvitees() {
    const chosen = await pushView<Colleague[]>(<ColleaguePickerSheet chosen={invited} />, 'sheet');
    if (chosen) form.change({ invited: chosen });
  }

  async function createCaseConference() {
    const id = await create({
      p_title: subject.trim(),
      p_description: summary.trim(),
      p_invitees: invited.map((colleague) => colleague.id),
      p_scheduled_at: meeting || null,
    });
    markSaved();
    void holders.invalidateQueries(caseConferencesProvider);
    void holders.invalidateQueries(inboxProvider);
    page.close(id);
  }

  return (
    <TaskForm
      submitLabel={pickLocalized('Créer et inviter', 'Create and invite')}
      disabled={subject.trim().length < 3 || invited.length === 0}
      onSubmit={createCaseConference}
    >
      <TextField
        label={pickLocalized(
          'Sujet (ex. complication après une chirurgie)',
          'Subject (e.g. complication after surgery)',
        )}
        required
        maxLength={200}
        value={subject}
        onChange={(typed) => form.change({ subject: typed })}
      />
      <TextField
        label={pickLocalized(
          'Résumé du cas (sans identité du patient)',
          'Case summary (without patient identity)',
        )}
        multiline
        rows={5}
        maxLength={3000}
        value={summary}
        onChange={(typed) => form.change({ summary: typed })}
      />
      <OutlinedButton
        label={
          meeting
            ? format.dateTime(meeting)
            : pickLocalized('Date de la réunion (facultatif)', 'Meeting date (optional)')
        }
        icon={<IcRoundEvent />}
        onPress={pickConferenceMeetingTime}
      />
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
          onChange={(ids) => form.change({ invited: invited.filter(({ id }) => ids.includes(id)) })}
        />
      )}
    </TaskForm>
  );
}
