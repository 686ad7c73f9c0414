import { useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import type { OncologyRecordRow } from '../../../../contract/oncology/record';
import { isSameAnswer } from '../../../core/backend/same_content';
import { Refusal, refusalSentences } from '../../../core/errors/refusal';
import type { Sending } from '../../../core/form/use_questions';
import { oncologyRecordProvider, professionalPurpose, rereadOncology } from './oncology_record';

interface Entry<Row, Sent> {
  patientId: string;
  /** The row that is edited, as it was when its page opened; null for a new one. */
  opened: Row | null;
  rowsOf: (record: OncologyRecordRow) => readonly Row[];
  /** What would be sent to leave a row as it is. */
  asSent: (row: Row) => Sent;
  save: (id: string | null, sent: Sent) => Promise<unknown>;
}

/**
 * Saves one entry of a patient's oncology record. A new one exists once, however often its answer is lost; one that a
 * colleague has changed meanwhile is overwritten only by whoever sends it again, knowing that.
 */
export function useEntrySaving<Row extends { id: string }, Sent>(entry: Entry<Row, Sent>) {
  const { patientId, opened, rowsOf, asSent, save } = entry;
  const holders = useQueryClient();
  const known = useRef(opened);
  const hasTried = useRef(false);
  const list = oncologyRecordProvider(patientId, professionalPurpose);

  async function change(sent: Sent): Promise<void> {
    if (!opened) return;
    const record = await holders.fetchQuery(list);
    const now = rowsOf(record).find(({ id }) => id === opened.id);
    const hasArrived = hasTried.current && now !== undefined && isSameAnswer(asSent(now), sent);
    if (!hasArrived) {
      if (now && known.current && !isSameAnswer(asSent(now), asSent(known.current))) {
        known.current = now;
        throw new Refusal('CHANGED');
      }
      hasTried.current = true;
      await save(opened.id, sent);
    }
    void rereadOncology(holders, patientId);
  }

  async function create(sent: Sent, { createOnce }: Pick<Sending, 'createOnce'>): Promise<void> {
    await createOnce(
      {
        list,
        rowsOf,
        isSame: (row, other) => isSameAnswer(asSent(row), other),
        create: (created: Sent) => save(null, created),
      },
      sent,
    );
    void rereadOncology(holders, patientId);
  }

  return { change, save: opened ? change : create };
}

export const explainEntry = refusalSentences({
  FORBIDDEN: [
    "Seul un médecin de l'équipe soignante peut enregistrer ici.",
    'Only a doctor of the care team can save here.',
  ],
  FIELDS_MISSING: ['Remplissez les champs marqués *.', 'Fill in the fields marked *.'],
  ALREADY_DECIDED: [
    'Un confrère a retiré cette fiche entre-temps. Revenez en arrière pour voir le dossier.',
    'A colleague has removed this sheet meanwhile. Go back to see the record.',
  ],
  other: [
    'Un confrère a changé cette saisie entre-temps. Revenez en arrière pour la lire, ou enregistrez encore pour garder la vôtre.',
    'A colleague has changed this entry meanwhile. Go back to read it, or save again to keep yours.',
  ],
});
