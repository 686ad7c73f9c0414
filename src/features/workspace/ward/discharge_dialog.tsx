import IcRoundWarning from '~icons/ic/round-warning';
import { shortestNote } from '../../../../contract/written_texts';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StillDangerous } from '../tasks/still_dangerous';
import { StillToDo } from '../tasks/still_to_do';
import { DeathNote } from './death_note';
import { NewbornsLeaving } from './newborns_leaving';
import { speaksOfDeath } from './speaks_of_death';

interface DischargeDialogProps {
  admissionId: string;
  patientId: string;
  mayHaveNewborns: boolean;
  label: string;
  /** With the stay ends her access, and nothing more can be written into the record. */
  hasUnsavedNotes: boolean;
  send: (note: string) => Promise<void>;
}

const explainDischarge = refusalSentences({
  ALREADY_DECIDED: [
    "Un collègue a déjà noté la sortie de ce patient. Ce que vous avez écrit n'est pas enregistré.",
    'A colleague has already discharged this patient. What you wrote has not been saved.',
  ],
});

const noDischarge = [
  "Si c'est ce patient qui est décédé, n'envoyez pas de sortie : la famille lirait qu'il a quitté l'hôpital. Le support Tuvela ferme son dossier.",
  'If it is this patient who has died, do not send a discharge: the family would read that they have left hospital. Tuvela support closes the record.',
] as const;

const questions = [
  {
    kind: 'text',
    name: 'text',
    label: ['Conditions de sortie, suivi prévu', 'Discharge conditions, planned follow-up'],
    required: true,
    lines: 3,
    most: 500,
  },
  { kind: 'own', view: <DeathNote text={noDischarge} />, when: ({ text }) => speaksOfDeath(textOf(text)) },
] as const satisfies Questions;

/** A patient leaves the hospital, who reads afterwards what is written here. */
export function DischargeDialog({
  admissionId,
  patientId,
  mayHaveNewborns,
  label,
  hasUnsavedNotes,
  send,
}: DischargeDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="discharge"
      about={admissionId}
      title={pickLocalized('Sortie', 'Discharge')}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      questions={questions}
      isReady={({ text }) => text.length >= shortestNote}
      explain={explainDischarge}
      save={({ text }) => send(text)}
    >
      <p>{label}</p>
      <p>
        {pickLocalized(
          'Une fois envoyée, la sortie ne peut plus être annulée.',
          'Once submitted, the discharge cannot be taken back.',
        )}
      </p>
      <StillDangerous patientId={patientId} />
      {hasUnsavedNotes && (
        <InfoNote icon={<IcRoundWarning />} tone="red">
          {pickLocalized(
            "Vos notes sur ce patient ne sont pas encore enregistrées : enregistrez-les d'abord.",
            'Your notes on this patient have not been saved yet: save them first.',
          )}
        </InfoNote>
      )}
      <StillToDo patientId={patientId} />
      {mayHaveNewborns && <NewbornsLeaving motherId={patientId} />}
    </FormDialog>
  );
}
