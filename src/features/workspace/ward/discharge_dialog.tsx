import IcRoundWarning from '~icons/ic/round-warning';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { shortestNote } from '../../../../contract/written_texts';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StillToDo } from '../tasks/still_to_do';
import { NewbornsLeaving } from './newborns_leaving';
import { speaksOfDeath } from './speaks_of_death';

interface DischargeDialogProps {
  admissionId: string;
  patientId: string;
  mayHaveNewborns: boolean;
  label: string;
  /** What speaks against it. */
  doubts: readonly string[];
  send: (note: string) => Promise<void>;
}

const explainDischarge = refusalSentences({
  ALREADY_DECIDED: [
    "Un collègue a déjà noté la sortie de ce patient. Ce que vous avez écrit n'est pas enregistré.",
    'A colleague has already discharged this patient. What you wrote has not been saved.',
  ],
});

const questions = [
  {
    kind: 'text',
    name: 'text',
    label: ['Conditions de sortie, suivi prévu', 'Discharge conditions, planned follow-up'],
    required: true,
    lines: 3,
    most: 500,
  },
  { kind: 'own', view: <DeathNote />, when: ({ text }) => speaksOfDeath(textOf(text)) },
] as const satisfies Questions;

/** A patient leaves the hospital, who reads afterwards what is written here. */
export function DischargeDialog({
  admissionId,
  patientId,
  mayHaveNewborns,
  label,
  doubts,
  send,
}: DischargeDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name={`discharge ${admissionId}`}
      title={pickLocalized('Sortie', 'Discharge')}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      questions={questions}
      isReady={({ text }) => text.length >= shortestNote}
      explain={explainDischarge}
      save={({ text }) => send(text)}
    >
      <p>{label}</p>
      {doubts.map((doubt) => (
        <InfoNote key={doubt} icon={<IcRoundWarning />} tone="red">
          {doubt}
        </InfoNote>
      ))}
      <StillToDo patientId={patientId} />
      {mayHaveNewborns && <NewbornsLeaving motherId={patientId} />}
    </FormDialog>
  );
}

function DeathNote() {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="red">
      {pickLocalized(
        "Pour un décès, n'envoyez pas de sortie : la famille lirait que le patient a quitté l'hôpital. Le support Tuvela ferme son dossier.",
        'For a death, do not send a discharge: the family would read that the patient has left hospital. Tuvela support closes the record.',
      )}
      <TextButton
        label={pickLocalized('Écrire au support', 'Write to support')}
        onPress={() => void push('/support')}
      />
    </InfoNote>
  );
}
