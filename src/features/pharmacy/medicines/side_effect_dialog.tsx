import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { MedicationPlanRow, SideEffectSeverity } from '../../../../contract/pharmacy/my_medicines';
import { shortestNote } from '../../../../contract/written_texts';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { useRepresentedName } from '../../../core/account/represented_names';
import { userIdOrNull } from '../../../core/backend/stored_session';
import { given } from '../../../core/form/answers';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { push } from '../../../core/navigation/page_stack';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { pickLocalized, usePickLocalized } from '../../../core/text/language';
import { labelled, useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { hasDoctor } from '../../care_team/care_doctors';
import { SuddenDangerNote } from '../../measurements/readings/sudden_danger_note';
import { AdverseEventOutbox, longestReport, writtenAdverseEvent } from './adverse_event_outbox';
import { medicinesOverviewProvider } from './my_medicines';
import { showChangedMedicines } from './record_dose';

const severities: Record<SideEffectSeverity, Wording> = {
  MILD: ['Léger', 'Mild'],
  MODERATE: ['Modéré', 'Moderate'],
  SEVERE: ['Grave', 'Severe'],
};

const severityQuestion = [
  {
    kind: 'select',
    name: 'severity',
    label: ['Gravité', 'Severity'],
    look: 'segments',
    options: severities,
    assumed: 'MILD',
  },
] as const satisfies Questions;

const severeSymptom: Wording = [
  "Symptôme grave : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
  'Severe symptom: contact a professional now or use the emergency button.',
];

const SevereNote = () => <SuddenDangerNote text={useWording()(severeSymptom)} />;

type Plans = readonly MedicationPlanRow[];

export interface AdverseEventAdvice {
  isSevere: boolean;
  /** Only this phone knows of it yet. */
  isWaiting: boolean;
  /** Whether a doctor follows her, who reads it; null where nobody could find out. */
  isFollowed: boolean | null;
}

/** What she has to do now doesn't wait for a doctor to be found, or for a slow line. */
const longestLook = 4_000;

/** Whoever reads the report sees nothing but its words: they name the medicine. */
function reportText(description: string, plan: MedicationPlanRow | undefined): string {
  const named = labelled(pickLocalized, plan?.medication_name, description);
  return named.length <= longestReport ? named : description;
}

const unknownPlan = 'unknown';

const questionsAbout = (plans: Plans) =>
  [
    {
      kind: 'select',
      name: 'plan',
      label: ['Médicament concerné', 'Medicine concerned'],
      options: {
        [unknownPlan]: ['Je ne sais pas', 'I do not know'],
        ...Object.fromEntries(plans.map(({ id, medication_name }) => [id, medication_name])),
      },
      assumed: unknownPlan,
      when: () => plans.length > 0,
    },
    {
      kind: 'text',
      name: 'description',
      label: ['Que ressentez-vous ?', 'What are you experiencing?'],
      required: true,
      lines: 4,
      // The name of the medicine stands before it.
      most: longestReport - Math.max(0, ...plans.map((plan) => ` : ${plan.medication_name}`.length)),
    },
    ...severityQuestion,
    {
      kind: 'own',
      // She needs it at once, and without a network no answer says it.
      view: <SevereNote />,
      when: given(severityQuestion, ({ severity }) => severity === 'SEVERE'),
    },
  ] as const satisfies Questions;

export function SideEffectDialog({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  // Whoever is quicker than the list of her medicines can still name one once it has come.
  const medicines = useQuery({ ...medicinesOverviewProvider(patientId), refetchOnMount: false });
  const plans = medicines.data?.plans ?? [];
  const holders = useQueryClient();
  const isForOther = useRepresentedPatient() != null;
  return (
    <FormDialog
      name="side effect"
      about={patientId}
      ofNow
      title={pickLocalized('Signaler un effet indésirable', 'Report a side effect')}
      subject={useRepresentedName()}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      questions={questionsAbout(plans)}
      isReady={({ description }) => description.length >= shortestNote}
      save={async ({ plan, description, severity }, { steps }) => {
        const report = {
          p_patient: patientId,
          p_description: reportText(
            description,
            plans.find(({ id }) => id === plan),
          ),
          p_severity: severity,
          p_plan: plan === unknownPlan ? null : plan,
        };
        // A page that is lost from here on has told it all the same.
        const id = await steps.once('kept', report, async () => {
          const written = writtenAdverseEvent(report);
          await AdverseEventOutbox.keep(written);
          return written.client_id;
        });
        const isGrave = severity === 'SEVERE';
        // Before anybody has read it, too, she is no longer told to take what has harmed her.
        if (isGrave) {
          await showChangedMedicines(holders, patientId, userIdOrNull(), (known) => ({
            ...known,
            plans: known.plans.map((each) =>
              each.id === plan ? { ...each, status: 'INTERRUPTION_REPORTED' } : each,
            ),
          }));
        }
        const advice = await AdverseEventOutbox.sendNow(id, isGrave ? longestLook : undefined);
        const isWaiting = advice === null;
        const isFollowed = isWaiting
          ? null
          : await withTimeLimit(hasDoctor(patientId, isForOther), longestLook).catch(() => null);
        const isSevere = advice ? advice === 'adviceAdverseSevere' : isGrave;
        return { isSevere, isWaiting, isFollowed };
      }}
    />
  );
}

const followed: Wording = ['Votre équipe de soins est prévenue.', 'Your care team has been informed.'];
const notFollowed: Wording = [
  "C'est noté dans le dossier, mais personne n'est prévenu : aucun médecin ne suit ce dossier. Demandez conseil à un médecin ou à un pharmacien. Si cela s'aggrave, appelez à l'aide.",
  'It is noted in the record, but nobody has been informed: no doctor follows this record. Ask a doctor or a pharmacist. If it gets worse, call for help.',
];
const notKnown: Wording = ["C'est noté dans le dossier.", 'It is noted in the record.'];
const notSent: Wording = [
  "Pas encore envoyé : votre équipe de soins n'est pas prévenue.",
  "Not sent yet: your care team doesn't know.",
];

/** What she does now. */
export function AdviceDialog({ isSevere, isWaiting, isFollowed }: AdverseEventAdvice) {
  const isForOther = useRepresentedPatient() != null;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const page = usePage();
  const whoReads = isFollowed ? followed : isFollowed == null ? notKnown : notFollowed;
  const whoKnows = text(isWaiting ? notSent : whoReads);
  return (
    <DialogFrame
      title={
        isWaiting
          ? pickLocalized('Signalement gardé sur ce téléphone', 'Report kept on this phone')
          : pickLocalized('Signalement envoyé', 'Report sent')
      }
      actions={
        <>
          {(isSevere || isFollowed === false) && (
            <OutlinedButton
              danger
              label={pickLocalized('Urgence', 'Emergency')}
              onPress={() => {
                page.close();
                void push(isForOther ? '/emergency?child' : '/emergency');
              }}
            />
          )}
          <PrimaryButton label={pickLocalized('Continuer', 'Continue')} onPress={() => page.close()} />
        </>
      }
    >
      <p>
        {isSevere
          ? `${text(severeSymptom)} ${whoKnows}`
          : pickLocalized(
              `${whoKnows} N'arrêtez pas un traitement prescrit sans avis médical.`,
              `${whoKnows} Do not stop a prescribed treatment without medical advice.`,
            )}
      </p>
    </DialogFrame>
  );
}
