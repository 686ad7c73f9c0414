import type { PatientConsultation } from '../../../../contract/teleconsultation/reports';
import { longestShare } from '../../../../contract/teleconsultation/shares';
import { consultationErrorMessage } from '../../../core/errors/consultation_error';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SliderField } from '../../../core/ui/fields/slider_field';
import { doctorQuestion } from '../../care_team/doctor_choice';
import { ConsultationRecordsRepository } from '../consultation_records_repository';

const usualDays = 30;

const items = {
  TRANSCRIPT: ['Transcription', 'Transcript'],
  REPORT: ['Rapport du médecin', "Doctor's report"],
} as const;

const daysWithin = (days: unknown, mostDays: number): number =>
  Math.min(typeof days === 'number' ? days : usualDays, mostDays);

function questionsFor({ transcript_id, report_id }: PatientConsultation, mostDays: number) {
  const { TRANSCRIPT, REPORT } = items;
  const options = { ...(transcript_id && { TRANSCRIPT }), ...(report_id && { REPORT }) };
  return [
    {
      kind: 'select',
      look: 'segments',
      name: 'itemType',
      label: ['Élément', 'Item'],
      options: options as typeof items,
      assumed: transcript_id ? 'TRANSCRIPT' : 'REPORT',
    },
    doctorQuestion({
      searchLabel: ['Rechercher un médecin vérifié', 'Search a verified doctor'],
      label: ['Médecin', 'Doctor'],
      chosenLabel: ['Médecin choisi', 'Chosen doctor'],
    }),
    {
      kind: 'own',
      name: 'days',
      view: <DaysField mostDays={mostDays} />,
      read: (value: unknown) => daysWithin(value, mostDays),
    },
  ] as const satisfies Questions;
}

function DaysField({ mostDays }: { mostDays: number }) {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('days');
  const days = daysWithin(value, mostDays);
  return (
    <SliderField
      label={pickLocalized(`Durée : ${days} jours`, `Duration: ${days} days`)}
      min={1}
      max={mostDays}
      value={days}
      onChange={change}
    />
  );
}

interface ShareItemSheetProps {
  patientId: string;
  /** Whose it is, when it isn't the reader's own. */
  name: string | undefined;
  consultation: PatientConsultation;
  /** For how long at most, where the usual limit doesn't hold. */
  mostDays?: number;
}

/** Lets one doctor read one thing for some days. */
export function ShareItemSheet(props: ShareItemSheetProps) {
  const { patientId, name, consultation, mostDays = longestShare } = props;
  const pickLocalized = usePickLocalized();
  const { transcript_id, report_id } = consultation;
  return (
    <FormDialog
      name="shared item"
      about={report_id ?? transcript_id}
      title={pickLocalized('Partager un élément', 'Share one item')}
      subject={name}
      saveLabel={pickLocalized('Partager', 'Share')}
      questions={questionsFor(consultation, mostDays)}
      isReady={({ doctor }) => doctor != null}
      explain={consultationErrorMessage}
      save={async ({ itemType, doctor, days }) => {
        const itemId = (itemType === 'REPORT' ? report_id : transcript_id) ?? '';
        const doctorId = doctor?.doctor_id ?? '';
        await ConsultationRecordsRepository.shareItem({ patientId, itemType, itemId, doctorId, days });
        showMessageSnack(pickLocalized('Élément partagé.', 'Item shared.'));
      }}
    >
      <p>
        {pickLocalized(
          "Vous choisissez un seul élément et un seul médecin, pour une durée limitée. Vous pouvez retirer l'accès à tout moment.",
          'You choose one item and one doctor, for a limited time. You can withdraw access at any time.',
        )}
      </p>
    </FormDialog>
  );
}
