import { useState } from 'react';
import type { MedicationPlanRow, SideEffectSeverity } from '../../../../contract/pharmacy/my_medicines';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormMapProvider, useFormField } from '../../../core/form/form_field';
import { createFormMap } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { SavingFrame } from '../../../core/ui/dialogs/saving_frame';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';

const severities = vocabulary<SideEffectSeverity>(
  {
    MILD: ['Léger', 'Mild'],
    MODERATE: ['Modéré', 'Moderate'],
    SEVERE: ['Grave', 'Severe'],
  },
  'MILD',
);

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

function SideEffectDialog(props: SideEffectDialogProps) {
  const keptAs = `side effect ${props.patientId}`;
  const kept = useKeptAnswers(keptAs);
  return kept && <SideEffectForm {...props} kept={kept} keptAs={keptAs} />;
}

function SideEffectForm({
  kept,
  keptAs,
  ...props
}: SideEffectDialogProps & { kept: JsonMap; keptAs: string }) {
  const [form] = useState(() => createFormMap({ severity: 'MILD' }, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  return (
    <FormMapProvider form={form}>
      <SideEffectFrame {...props} markSaved={markSaved} />
    </FormMapProvider>
  );
}

const unknownPlan = 'unknown';

function SideEffectFrame({ patientId, plans, markSaved }: SideEffectDialogProps & { markSaved: () => void }) {
  const pickLocalized = usePickLocalized();
  const plan = useFormField('plan');
  const description = useFormField('description');
  const severity = useFormField('severity');
  const planId = plans.find(({ id }) => id === plan.value)?.id ?? null;
  const written = textOf(description.value);
  const chosen = severities.has(severity.value) ? severity.value : 'MILD';

  async function reportAdverseEvent(): Promise<string> {
    const { advice_key } = await callAppRpc('report_adverse_event', {
      p_patient: patientId,
      p_description: written.trim(),
      p_severity: chosen,
      p_plan: planId,
    });
    markSaved();
    return advice_key;
  }

  return (
    <SavingFrame
      title={pickLocalized('Signaler un effet indésirable', 'Report a side effect')}
      saveLabel={pickLocalized('Envoyer', 'Submit')}
      disabled={written.trim().length < 3}
      onCancel={markSaved}
      save={reportAdverseEvent}
    >
      {plans.length > 0 && (
        <SelectField
          label={pickLocalized('Médicament concerné', 'Medicine concerned')}
          options={[
            { value: unknownPlan, label: pickLocalized('Je ne sais pas', 'I do not know') },
            ...plans.map(({ id, medication_name }) => ({ value: id, label: medication_name })),
          ]}
          value={planId ?? unknownPlan}
          onChange={plan.change}
        />
      )}
      <TextField
        label={pickLocalized('Que ressentez-vous ?', 'What are you experiencing?')}
        required
        multiline
        rows={4}
        maxLength={2000}
        value={written}
        onChange={description.change}
      />
      <SegmentedChoice
        label={pickLocalized('Gravité', 'Severity')}
        options={Object.keys(severities.options)
          .filter(severities.has)
          .map((value) => ({ value, label: severities.label(pickLocalized, value) }))}
        value={chosen}
        onChange={severity.change}
      />
    </SavingFrame>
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
