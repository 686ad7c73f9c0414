import type { MedicationPlanRow, SideEffectSeverity } from '../../../../contract/pharmacy/my_medicines';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';

const severities: Record<SideEffectSeverity, Wording> = {
  MILD: ['Léger', 'Mild'],
  MODERATE: ['Modéré', 'Moderate'],
  SEVERE: ['Grave', 'Severe'],
};

type Plans = readonly MedicationPlanRow[];

/** Tells the care team of a patient what she feels, and her what to do about it. */
export async function reportSideEffect(patientId: string, plans: Plans): Promise<void> {
  const adviceKey = await pushView<string>(
    <SideEffectDialog patientId={patientId} plans={plans} />,
    'dialog',
  );
  if (adviceKey) await pushView(<AdviceDialog isSevere={adviceKey === 'adviceAdverseSevere'} />, 'dialog');
}

interface SideEffectDialogProps {
  patientId: string;
  plans: Plans;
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
      most: 2000,
    },
    {
      kind: 'select',
      name: 'severity',
      label: ['Gravité', 'Severity'],
      look: 'segments',
      options: severities,
      assumed: 'MILD',
    },
  ] as const satisfies Questions;

function SideEffectDialog({ patientId, plans }: SideEffectDialogProps) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="side effect"
      about={patientId}
      title={pickLocalized('Signaler un effet indésirable', 'Report a side effect')}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      questions={questionsAbout(plans)}
      isReady={({ description }) => description.length >= 3}
      save={async ({ plan, description, severity }) => {
        const { advice_key } = await callAppRpc('report_adverse_event', {
          p_patient: patientId,
          p_description: description,
          p_severity: severity,
          p_plan: plan === unknownPlan ? null : plan,
        });
        return advice_key;
      }}
    />
  );
}

function AdviceDialog({ isSevere }: { isSevere: boolean }) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  return (
    <DialogFrame
      title={pickLocalized('Signalement envoyé', 'Report sent')}
      actions={<PrimaryButton label={pickLocalized('Continuer', 'Continue')} onPress={() => page.close()} />}
    >
      <p>
        {isSevere
          ? pickLocalized(
              "Symptôme grave : contactez un professionnel maintenant ou utilisez le bouton d'urgence. Votre équipe de soins est prévenue.",
              'Severe symptom: contact a professional now or use the emergency button. Your care team has been informed.',
            )
          : pickLocalized(
              "Votre équipe de soins est prévenue. N'arrêtez pas un traitement prescrit sans avis médical.",
              'Your care team has been informed. Do not stop a prescribed treatment without medical advice.',
            )}
      </p>
    </DialogFrame>
  );
}
