import { useState } from 'react';
import IcOutlineLightbulb from '~icons/ic/outline-lightbulb';
import type { OncologyContentItem, RiskGuidance } from '../../../../contract/oncology/content';
import { useActivePatientId } from '../../../core/account/active_patient';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { OncologyEmergencyButton, SpecialistButton } from '../oncology_buttons';
import styles from './risk_questionnaire.module.css';
import { isComplete, riskAnswersOf, riskFormItems } from './risk_questions';

const keepQuestion: FormItem = {
  kind: 'consent',
  name: 'keep',
  label: ['Ajouter le résultat à mon dossier', 'Add the result to my record'],
  note: ["Sinon, rien n'est conservé.", 'Otherwise nothing is kept.'],
};

/** Asks what the committee has approved, and shows what to do next. Nothing is reckoned here. */
export function RiskQuestionnairePage({ questionnaire }: { questionnaire: OncologyContentItem }) {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const [guidance, setGuidance] = useState<RiskGuidance | null>(null);
  const [isAnswered, setAnswered] = useState(false);
  const submitRiskQuestionnaire = async (answers: JsonMap) =>
    setGuidance(
      await callAppRpc('onco_assess', {
        p_questionnaire: questionnaire.id,
        p_patient: patientId,
        p_answers: riskAnswersOf(questionnaire, answers),
        p_add_to_record: answers.keep === true,
      }),
    );
  return (
    <SimplePage title={questionnaire.title} extra={<ActingForBanner />}>
      {isAnswered && guidance ? (
        <Guidance guidance={guidance} />
      ) : (
        <FormTask
          name="risk questionnaire"
          about={`${questionnaire.id} ${patientId}`}
          submitLabel={pickLocalized("Voir l'orientation", 'See guidance')}
          questions={[...riskFormItems(questionnaire), ...(patientId ? [keepQuestion] : [])]}
          isReady={(answers: JsonMap) => isComplete(questionnaire, answers)}
          save={submitRiskQuestionnaire}
          onSaved={() => setAnswered(true)}
        />
      )}
    </SimplePage>
  );
}

function Guidance({ guidance }: { guidance: RiskGuidance }) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <SectionCard icon={<IcOutlineLightbulb />} title={pickLocalized('Orientation', 'Guidance')}>
        <p>{guidance.message}</p>
        <p className={styles.aside}>
          {pickLocalized(
            "Ce message n'est pas un diagnostic. Parlez-en à un médecin.",
            'This message is not a diagnosis. Talk to a doctor.',
          )}
        </p>
        {guidance.source_title && (
          <p className={styles.aside}>{labelled(pickLocalized, 'Source', guidance.source_title)}</p>
        )}
        {guidance.validated_by && (
          <p className={styles.aside}>
            {pickLocalized('Validé par', 'Approved by')} {guidance.validated_by}
          </p>
        )}
        {guidance.saved && (
          <p>
            {pickLocalized(
              'Ajouté à votre dossier oncologique (déclaré).',
              'Added to your oncology record (self-reported).',
            )}
          </p>
        )}
      </SectionCard>
      <SpecialistButton />
      <OncologyEmergencyButton />
    </>
  );
}
