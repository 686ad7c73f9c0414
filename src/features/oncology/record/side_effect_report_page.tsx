import { useQuery } from '@tanstack/react-query';
import { useRef } from 'react';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { longestEffectNote } from '../../../../contract/oncology/record';
import type { JsonMap } from '../../../core/backend/json_map';
import { FormTask } from '../../../core/form/form_task';
import { showMessageSnack } from '../../../core/navigation/snack';
import { keptTreatmentProvider } from '../../../core/patient/treatments';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { savedReading } from '../../measurements/readings/evaluations';
import { OncologyEmergencyButton } from '../oncology_buttons';
import { FeverNote } from './fever_note';
import { SideEffectOutbox, writtenReport } from './side_effect_outbox';
import {
  effectQuestions,
  effectsIn,
  explainReport,
  hasFever,
  isGrave,
  isWeakened,
  planOfReport,
} from './side_effect_report';

const noteQuestion = {
  kind: 'text',
  name: 'note',
  label: ['Autre chose à signaler (facultatif)', 'Anything else (optional)'],
  lines: 3,
  most: longestEffectNote,
  isCounted: true,
} as const;

const noteOf = (answers: JsonMap): string => String(answers.note ?? '').trim();

/** Whether it has reached somebody of the care team; null for a report that is still on the phone. */
function outcomeOf(isTold: boolean | null | undefined): readonly [french: string, english: string] {
  if (isTold === null)
    return [
      "Pas encore envoyé : votre équipe soignante n'est pas prévenue.",
      "Not sent yet: your care team doesn't know.",
    ];
  return isTold
    ? [
        'Déclaration enregistrée. Votre équipe soignante a été prévenue.',
        'Report saved. Your care team has been notified.',
      ]
    : ['Déclaration enregistrée dans votre dossier.', 'Report saved in your record.'];
}

/** How strongly a patient feels what her treatment can do, told in a minute, also at night. */
export function SideEffectReportPage({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const treatment = useQuery(keptTreatmentProvider(patientId));
  const { plans = null, effect_fields } = treatment.data?.data ?? {};
  const fields = effect_fields ?? [];
  const isFeverGrave = isWeakened(plans);
  /** What was sent last can't wait for an answer. */
  const mustGo = useRef(false);
  return (
    <SimplePage
      title={pickLocalized('Déclarer un effet indésirable', 'Report a side effect')}
      extra={<ActingForBanner />}
    >
      {/* Outside of the form, which can't be touched while a slow line takes the report. */}
      <InfoNote icon={<IcRoundWarningAmber />} tone="red">
        {pickLocalized(
          "Signe grave, malaise, difficulté à respirer ou forte fièvre : utilisez le bouton Urgence, n'attendez pas.",
          'Serious sign, fainting, trouble breathing or high fever: use the Emergency button, do not wait.',
        )}
      </InfoNote>
      <OncologyEmergencyButton />
      <FormTask
        name="effects of a treatment"
        about={patientId}
        ofNow
        submitLabel={pickLocalized('Envoyer', 'Send')}
        questions={[...effectQuestions(fields, isFeverGrave && <FeverNote />), noteQuestion]}
        isReady={(answers: JsonMap) =>
          noteOf(answers) !== '' || Object.keys(effectsIn(fields, answers)).length > 0
        }
        explain={(failure) => explainReport(failure, mustGo.current)}
        save={async (answers: JsonMap, { steps }) => {
          mustGo.current = isFeverGrave && hasFever(fields, answers);
          const report = {
            p_patient: patientId,
            p_effects: effectsIn(fields, answers),
            p_note: noteOf(answers) || null,
            p_plan: planOfReport(plans),
          };
          // A page that is lost from here on has told it all the same.
          const id = await steps.once('kept', report, async () => {
            const written = writtenReport(report, isGrave(fields, answers));
            await SideEffectOutbox.keep(written);
            return written.client_id;
          });
          const isTold = await SideEffectOutbox.sendNow(id);
          if (mustGo.current) showMessageSnack(savedReading.label(pickLocalized, 'FEVER_IN_TREATMENT'));
          else showMessageSnack(pickLocalized(...outcomeOf(isTold)));
        }}
      >
        <SectionTitle title={pickLocalized('Intensité ressentie', 'How strong it feels')} />
        <AsyncContent of={treatment}>{() => null}</AsyncContent>
      </FormTask>
    </SimplePage>
  );
}
