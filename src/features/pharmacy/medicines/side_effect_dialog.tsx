import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import type { MedicationPlanRow, SideEffectSeverity } from '../../../../contract/pharmacy/my_medicines';
import { shortestNote } from '../../../../contract/written_texts';
import { useOnboardingState } from '../../../core/account/onboarding';
import { callAppRpc } from '../../../core/backend/backend';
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
import { medicinesOverviewProvider, renewMedicines } from './my_medicines';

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

type Plans = readonly MedicationPlanRow[];

export interface AdverseEventAdvice {
  isSevere: boolean;
  /** Whether a doctor follows her, who reads it; null where nobody could find out. */
  isFollowed: boolean | null;
  isForOther: boolean;
}

/** What she has to do now doesn't wait for that. */
const longestLook = 4_000;

/** Longer no description can be. */
const longestReport = 2000;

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
      kind: 'note',
      icon: <IcRoundPriorityHigh />,
      tone: 'red',
      // She needs it at once, and without a network no answer says it.
      text: [
        "Symptôme grave : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
        'Severe symptom: contact a professional now or use the emergency button.',
      ],
      when: given(severityQuestion, ({ severity }) => severity === 'SEVERE'),
    },
  ] as const satisfies Questions;

export function SideEffectDialog({ patientId, name }: { patientId: string; name: string | undefined }) {
  const pickLocalized = usePickLocalized();
  // Whoever is quicker than the list of her medicines can still name one once it has come.
  const medicines = useQuery({ ...medicinesOverviewProvider(patientId), refetchOnMount: false });
  const plans = medicines.data?.plans ?? [];
  const holders = useQueryClient();
  const isForOther = useOnboardingState()?.patientId !== patientId;
  return (
    <FormDialog
      name="side effect"
      about={patientId}
      title={pickLocalized('Signaler un effet indésirable', 'Report a side effect')}
      subject={name}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      questions={questionsAbout(plans)}
      isReady={({ description }) => description.length >= shortestNote}
      save={async ({ plan, description, severity }) => {
        const { advice_key } = await callAppRpc('report_adverse_event', {
          p_patient: patientId,
          p_description: reportText(
            description,
            plans.find(({ id }) => id === plan),
          ),
          p_severity: severity,
          p_plan: plan === unknownPlan ? null : plan,
        });
        // A medicine that has harmed her is no longer to be taken.
        void renewMedicines(holders, patientId);
        const isFollowed = await withTimeLimit(hasDoctor(patientId, isForOther), longestLook).catch(
          () => null,
        );
        return { isSevere: advice_key === 'adviceAdverseSevere', isFollowed, isForOther };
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

/** What she does now. */
export function AdviceDialog({ isSevere, isFollowed, isForOther }: AdverseEventAdvice) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const page = usePage();
  const whoKnows = text(isFollowed ? followed : isFollowed == null ? notKnown : notFollowed);
  return (
    <DialogFrame
      title={pickLocalized('Signalement envoyé', 'Report sent')}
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
          ? pickLocalized(
              `Symptôme grave : contactez un professionnel maintenant ou utilisez le bouton d'urgence. ${whoKnows}`,
              `Severe symptom: contact a professional now or use the emergency button. ${whoKnows}`,
            )
          : pickLocalized(
              `${whoKnows} N'arrêtez pas un traitement prescrit sans avis médical.`,
              `${whoKnows} Do not stop a prescribed treatment without medical advice.`,
            )}
      </p>
    </DialogFrame>
  );
}
