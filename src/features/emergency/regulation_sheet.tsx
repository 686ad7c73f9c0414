import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import { longestNote, shortestReason } from '../../../contract/emergency';
import { callAppRpc } from '../../core/backend/backend';
import type { Explain } from '../../core/errors/refusal';
import { type KeptAnswers, WithKeptAnswers } from '../../core/form/kept_answers';
import { textOf } from '../../core/form/text_answer';
import { untilKept, useAnswersOfVisit } from '../../core/form/unsaved_answers';
import { pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { useAskBeforeLeaving } from '../../core/ui/dialogs/ask_before_leaving';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { useSaving } from '../../core/ui/dialogs/use_saving';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { TextField } from '../../core/ui/fields/text_field';
import { emergencyCategories, explainEmergency } from './emergency_words';
import {
  countNotes,
  describeSearch,
  type EmergencyBoardRow,
  emergencyRegulationBoardProvider,
} from './regulation_board';

type Action = 'regulator_note' | 'regulator_close';

/** There is one more note than before a try without an answer: most likely this one, but it may be a colleague's. */
class NoteAppeared extends Error {
  constructor(readonly note: string) {
    super('A note has appeared');
  }
}

const explain: Explain = (failure) =>
  failure instanceof NoteAppeared
    ? [
        'Une note s\'est ajoutée depuis votre premier essai : sans doute la vôtre. Sinon, appuyez encore sur "Ajouter la note".',
        'A note has been added since your first try: most likely yours. If not, press "Add note" again.',
      ]
    : explainEmergency(failure);

export const openRegulationActions = (row: EmergencyBoardRow): Promise<unknown> =>
  pushView(<RegulationSheet row={row} />, 'sheet');

/** Takes a note about an emergency, or the reason why the search for a responder ends. */
const RegulationSheet = ({ row }: { row: EmergencyBoardRow }) => (
  <WithKeptAnswers of={`emergency_regulation ${row.eventId}`}>
    {(answers) => <RegulationActions row={row} {...answers} />}
  </WithKeptAnswers>
);

interface RegulationActionsProps extends KeptAnswers {
  row: EmergencyBoardRow;
}

function RegulationActions({ row, kept, keptAs }: RegulationActionsProps) {
  const { eventId, status, category } = row;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const form = useAnswersOfVisit(kept, keptAs);
  const typed = useStore(form.state, ({ values }) => textOf(values.note));
  const [sent, setSent] = useState<Action | null>(null);
  const { busy, failure, run } = useSaving();
  const note = typed.trim();
  const mayStandThere = failure instanceof NoteAppeared && failure.note === note;
  useAskBeforeLeaving(() => note !== '' && !mayStandThere);

  /** Another try with the same words first looks whether the one before has arrived, also after a reload. */
  async function mustBeMissing(): Promise<void> {
    const { counted: before, tried } = form.values();
    const counted = tried === undefined ? row.notes : await countNotes(holders, eventId);
    form.change({ counted, tried: note });
    await untilKept();
    if (tried === note && typeof before === 'number' && counted > before) throw new NoteAppeared(note);
  }

  const send = (action: Action) => {
    setSent(action);
    void run(async () => {
      if (action === 'regulator_note') await mustBeMissing();
      await callAppRpc(action, { p_event: eventId, p_note: note });
      void holders.invalidateQueries(emergencyRegulationBoardProvider);
      showMessageSnack(pickLocalized('Enregistré.', 'Saved.'));
    });
  };
  const sends = (action: Action, fewest: number) => ({
    busy: busy && sent === action,
    disabled: note.length < fewest || (busy && sent !== action),
    onPress: () => send(action),
  });
  return (
    <DialogFrame title={pickLocalized('Urgence', 'Emergency')}>
      <p>
        <b>{emergencyCategories.label(pickLocalized, category)}</b>
        {` · ${describeSearch(pickLocalized, row)}`}
      </p>
      <TextField
        label={pickLocalized('Note de régulation', 'Dispatch note')}
        multiline
        rows={3}
        maxLength={longestNote}
        note={`${typed.length}/${longestNote}`}
        disabled={busy}
        value={typed}
        onChange={(changed) => form.change({ note: changed })}
      />
      {failure !== null && <ErrorBanner message={text(explain(failure))} />}
      <PrimaryButton label={pickLocalized('Ajouter la note', 'Add note')} {...sends('regulator_note', 1)} />
      {status === 'OPEN' && (
        <>
          <p>
            {pickLocalized(
              'Clôture uniquement si la personne est prise en charge hors Tuvela (secours, transport familial…). Motif obligatoire, au moins 10 caractères.',
              'Close only if the person is being cared for outside Tuvela (emergency services, family transport…). Reason required, at least 10 characters.',
            )}
          </p>
          <PrimaryButton
            danger
            label={pickLocalized('Clore : prise en charge hors Tuvela', 'Close: handled outside Tuvela')}
            {...sends('regulator_close', shortestReason)}
          />
        </>
      )}
    </DialogFrame>
  );
}
