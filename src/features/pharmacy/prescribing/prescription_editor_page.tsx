import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { authorisedPatientsProvider } from '../../../core/account/authorised_patients';
import { patientLocation } from '../../../core/account/patient_location';
import type { JsonMap } from '../../../core/backend/json_map';
import { isSameContent } from '../../../core/backend/same_content';
import { FormMapProvider, FormPart, useFormField, useFormResult } from '../../../core/form/form_field';
import { createFormMap } from '../../../core/form/form_map';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { textOf } from '../../../core/form/text_answer';
import { noteTyping } from '../../../core/form/typed_earlier';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { WrittenEarlier } from '../../../core/form/written_earlier';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen, pageStack, pushView, returnTo } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { AllergiesToAsk } from '../../../core/patient/allergies_to_ask';
import { KnownPregnancy } from '../../../core/patient/known_pregnancy';
import { DigitsFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { TextField } from '../../../core/ui/fields/text_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { ChecksDialog } from './checks_dialog';
import { doubtAboutQuantity } from './counted_medicines';
import {
  addLine,
  checkPrescription,
  emptyPrescription,
  linesOf,
  readPrescription,
  removeLine,
} from './prescription_form';
import { prescriptionAiContext } from './prescription_line';
import { PrescriptionLineFields } from './prescription_line_fields';
import styles from './prescription_line_fields.module.css';
import { ReplacedMedicineNote, warnOfOldPrescription } from './replaced_medicine';
import { doubtAboutFrequency } from './said_frequency';
import { createAndSignPrescription, explainSigning, runPrescriptionChecks } from './sign_prescription';

interface PrescriptionEditorPageProps {
  patientId: string;
  /** Of a pharmacy that hasn't got what was prescribed before. */
  requestId: string | null;
}

/** Where a doctor writes a prescription, has it checked and signs it: for a patient whom the backend has named. */
export function PrescriptionEditorPage({ patientId, requestId }: PrescriptionEditorPageProps) {
  // The patient may have closed her record since the list was read.
  const patients = useQuery({ ...authorisedPatientsProvider, refetchOnMount: 'always' });
  const patientLabel = patients.data?.find((patient) => patient.patientId === patientId)?.label ?? null;
  const pickLocalized = usePickLocalized();
  const [isSigning, setSigning] = useState(false);
  return (
    <SimplePage
      title={[pickLocalized('Ordonnance', 'Prescription'), patientLabel].filter(Boolean).join(' — ')}
      icons={
        <IconButton
          label={pickLocalized('Fermer', 'Close')}
          icon={<IcRoundClose />}
          disabled={isSigning}
          onPress={() => returnTo(patientLocation(patientId, patientLabel ?? ''))}
        />
      }
      wide
    >
      <AsyncContent
        of={patients}
        isEmpty={() => patientLabel == null}
        empty={pickLocalized(
          "Vous n'avez pas accès au dossier de ce patient.",
          "You don't have access to this patient's record.",
        )}
      >
        {() => (
          <>
            <AllergiesToAsk patientId={patientId} />
            <KnownPregnancy patientId={patientId} />
            {requestId && <ReplacedMedicineNote requestId={requestId} />}
            <WithKeptAnswers of={`prescription ${patientId}`} ofNow>
              {(answers) => (
                <PrescriptionForm {...{ patientId, requestId, ...answers }} onSigning={setSigning} />
              )}
            </WithKeptAnswers>
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface PrescriptionFormProps extends PrescriptionEditorPageProps, KeptAnswers {
  /** Told when signing begins and when everything has ended. */
  onSigning: (isSigning: boolean) => void;
}

function PrescriptionForm(props: PrescriptionFormProps) {
  const { patientId, requestId, kept, keptAs, goOnWith, onSigning } = props;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [form] = useState(() => createFormMap(emptyPrescription(), kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  useEffect(() => noteTyping(form), [form]);
  const [signed, setSigned] = useState<SignedNoteProps | null>(null);
  const holders = useQueryClient();
  /** Whoever finds a fault after signing writes the next one on another opening of this page. */
  const signedBefore = ['signed_prescription', patientId];

  /** Whoever has gone on to another page meanwhile learns there what has become of it. */
  const tellElsewhere = (outcome: Wording) => {
    if (pageStack.getState().pages.at(-1) !== page) showMessageSnack(text(outcome));
  };

  async function sign() {
    setSigned(null);
    const answers = contentOf(form.values());
    const written = readPrescription(form.values(), patientId, pickLocalized);
    const doubts = Object.values(linesOf(form.values())).map(
      (line) => doubtAboutFrequency(line) ?? doubtAboutQuantity(line),
    );
    const result = await runPrescriptionChecks(written);
    // Something else has taken her away: she would be asked about a prescription that she doesn't see.
    if (!isPageOpen(page)) return;
    const isFurther = holders.getQueryData(signedBefore) === true;
    const hoursOf = written.p_items.map(({ dose_times }) => dose_times);
    const checks = <ChecksDialog {...{ patientId, result, doubts, hoursOf, isFurther }} />;
    if (!(await pushView<boolean>(checks, 'dialog'))) return;
    try {
      const outcome = await createAndSignPrescription(form, written);
      markSaved();
      holders.setQueryData(signedBefore, true);
      const warning = requestId && (await warnOfOldPrescription(holders, requestId));
      setSigned({ outcome, warning, answers });
      tellElsewhere(warning || outcome);
    } catch (failure) {
      tellElsewhere(explainSigning(failure));
      throw failure;
    }
  }

  return (
    <FormMapProvider form={form}>
      <BottomBar>
        <div role="status">{signed && <SignedNote {...signed} />}</div>
      </BottomBar>
      <TaskForm
        submitLabel={pickLocalized('Enregistrer et signer', 'Save and sign')}
        explain={explainSigning}
        onSubmit={() => {
          if (!checkPrescription(form)) return;
          onSigning(true);
          return sign().finally(() => onSigning(false));
        }}
      >
        <WrittenEarlier onChoose={goOnWith} />
        <PrescriptionLines remove={(name) => removeLine(form, name)} />
        <div className={styles.further}>
          <OutlinedButton
            label={pickLocalized('Ajouter un médicament', 'Add a medicine')}
            icon={<IcRoundAdd />}
            onPress={() => addLine(form)}
          />
          <ValidityField />
          <AiHelpButton
            task="PRESCRIPTION_CHECK"
            patientId={patientId}
            buildInput={() => prescriptionAiContext(Object.values(linesOf(form.values())))}
            label={pickLocalized(
              "Vérification par l'IA (allergies, interactions)",
              'AI check (allergies, interactions)',
            )}
          />
          <p>
            {pickLocalized(
              'Le contenu est figé et haché avant la signature ; toute modification ultérieure crée une nouvelle version.',
              'Content is frozen and hashed before signing; any later change creates a new version.',
            )}
          </p>
        </div>
      </TaskForm>
    </FormMapProvider>
  );
}

const contentOf = ({ lines, validityDays }: JsonMap) => [lines, validityDays];

interface SignedNoteProps {
  outcome: Wording;
  warning: Wording | null;
  /** What was signed. */
  answers: unknown;
}

/** Says that it is signed only as long as the page shows what was signed. */
function SignedNote({ outcome, warning, answers }: SignedNoteProps) {
  const text = useWording();
  if (!useFormResult((now) => isSameContent(contentOf(now), answers))) return null;
  return (
    <InfoNote
      icon={warning ? <IcRoundWarningAmber /> : <IcRoundCheckCircle />}
      tone={warning ? 'orange' : 'green'}
    >
      {[outcome, warning ?? ''].map(text).join(' ')}
    </InfoNote>
  );
}

function PrescriptionLines({ remove }: { remove: (name: string) => void }) {
  const names = useFormResult((answers) => Object.keys(linesOf(answers)).join(' ')).split(' ');
  return (
    <FormPart name="lines">
      {names.map((name, index) => (
        <FormPart key={name} name={name}>
          <PrescriptionLineFields
            number={index + 1}
            onRemove={names.length > 1 ? () => remove(name) : undefined}
          />
        </FormPart>
      ))}
    </FormPart>
  );
}

function ValidityField() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('validityDays');
  return (
    <TextField
      label={pickLocalized('Validité (jours)', 'Validity (days)')}
      inputMode="numeric"
      autoComplete="off"
      formatter={DigitsFormatter}
      value={textOf(value)}
      onChange={change}
    />
  );
}
