/*
 * Lets a doctor write, correct or withdraw an oncology sheet. The questions are built from the
 * opened sheet and the record's diagnoses, and the answers are turned into the parameters of one
 * backend call. Saving and withdrawing both pass through that same conversion; withdrawing adds a
 * mark that the sheet was entered in error. The conversion needs the same sheet and diagnoses as
 * the questions, because both depend on whether the linked diagnosis was asked about. The button
 * for withdrawing sits inside the form and reads what is typed there at the moment of the press.
 */
import type {
  OncologySheetParams,
  OncologySheetRow,
  RecordDiagnosisRow,
} from '../../../../contract/oncology/record';
import { callAppRpc } from '../../../core/backend/backend';
import { type AnswersTo, readAnswers } from '../../../core/form/answers';
import { useFormMap } from '../../../core/form/form_field';
import type { CodeOptions, Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { usePage } from '../../../core/navigation/page_context';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useWork } from '../../../core/ui/pages/use_work';
import { explainEntry, useEntrySaving } from './use_entry_saving';

interface OncologySheetFormProps {
  patientId: string;
  name: string;
  /** Null for a new one. */
  sheet: OncologySheetRow | null;
  /**
   * When this is empty, the question about the linked diagnosis is left out and an existing link
   * is kept.
   */
  recordDiagnoses: readonly RecordDiagnosisRow[];
}

type AskedAbout = Pick<OncologySheetFormProps, 'sheet' | 'recordDiagnoses'>;

/**
 * A choice needs a string as its key, so "no link" has this one. It stands for null on the way
 * into the form and is turned back into null on the way out.
 */
const noDiagnosis = 'none';

/** The record's diagnoses, and the one that the sheet has, which may have left that list. */
function diagnosisOptions({ sheet, recordDiagnoses }: AskedAbout): CodeOptions {
  // Without a code the template leaves a space behind the label, which trim takes away.
  const listed = recordDiagnoses.map(({ id, label, code }) => [id, `${label} ${code ?? ''}`.trim()] as const);
  const linked = sheet?.diagnosis_id;
  // A link to a diagnosis that is no longer listed gets an option of its own; otherwise the form
  // would start with a value that has no option. With a and b listed and c linked, the choices are
  // none, a, b and c. Where nothing is missing, the falsy value spreads to nothing.
  const isMissing = linked && !listed.some(([id]) => id === linked);
  return {
    [noDiagnosis]: ['Aucun', 'None'],
    ...Object.fromEntries(listed),
    ...(isMissing && { [linked]: ['Diagnostic déjà lié', 'Diagnosis linked earlier'] }),
  };
}

/**
 * "as const" keeps the names and kinds as literals, from which the type of the answers is derived;
 * "satisfies" checks the list without widening it. Renaming a question therefore shows up as a
 * type error in the conversion below.
 */
const questionsAbout = (asked: AskedAbout) =>
  [
    { kind: 'text', name: 'site', label: ['Localisation du cancer *', 'Cancer site *'], asTyped: true },
    {
      kind: 'select',
      name: 'diagnosis',
      label: ['Diagnostic du dossier lié', 'Linked record diagnosis'],
      options: diagnosisOptions(asked),
      assumed: noDiagnosis,
      // Looks at the record's list, not at the options, which hold at least "None". A sheet whose
      // link is the sole diagnosis known here doesn't bring up the question.
      when: () => asked.recordDiagnoses.length > 0,
    },
    { kind: 'text', name: 'histology', label: ['Histologie', 'Histology'], asTyped: true },
    {
      kind: 'text',
      name: 'stageSystem',
      label: ['Système de classification utilisé', 'Staging system used'],
      asTyped: true,
    },
    { kind: 'text', name: 'stage', label: ['Stade établi', 'Established stage'], asTyped: true },
    {
      kind: 'date',
      name: 'diagnosedOn',
      label: ['Date du diagnostic', 'Diagnosis date'],
      // The last day is today, so a diagnosis can't be dated in the future.
      range: (today) => ({ first: '1950-01-01', last: formatIsoDate(today) }),
    },
    { kind: 'text', name: 'notes', label: 'Notes', lines: 4, asTyped: true },
  ] as const satisfies Questions;

type SheetAnswers = AnswersTo<ReturnType<typeof questionsAbout>>;

/**
 * The link has three cases. With no diagnoses listed, the sheet's own link goes back unchanged, or
 * null for a new sheet; with a list and "none" chosen, it becomes null, which removes a link;
 * otherwise the chosen id is sent.
 */
const paramsOf = (
  { site, histology, stageSystem, stage, notes, diagnosis, diagnosedOn }: SheetAnswers,
  { sheet, recordDiagnoses }: AskedAbout,
): OncologySheetParams => ({
  cancer_site: site,
  histology,
  stage_system: stageSystem,
  stage,
  notes,
  // Where nobody was asked, the link stays as it is.
  diagnosis_id:
    recordDiagnoses.length === 0
      ? (sheet?.diagnosis_id ?? null)
      : diagnosis === noDiagnosis
        ? null
        : diagnosis,
  diagnosed_on: diagnosedOn,
});

/**
 * Brings a stored row into the shape that the answers are sent in, with missing texts as empty
 * strings, just as the start values have them. A field added to the conversion above belongs here
 * too, or the two shapes drift apart.
 */
const asSent = (row: OncologySheetRow): OncologySheetParams => ({
  cancer_site: row.cancer_site,
  histology: row.histology ?? '',
  stage_system: row.stage_system ?? '',
  stage: row.stage ?? '',
  notes: row.notes ?? '',
  diagnosis_id: row.diagnosis_id,
  diagnosed_on: row.diagnosed_on,
});

/** What a doctor has established of a cancer; nothing is proposed or checked here. */
export function OncologySheetForm({ patientId, name, ...asked }: OncologySheetFormProps) {
  const pickLocalized = usePickLocalized();
  const { sheet } = asked;
  // The hook is given the sheet as it was opened, the way to find sheets in a record, and the call
  // that stores one. It returns one function for the form's own button and another for the
  // withdrawal.
  const { change, save } = useEntrySaving({
    patientId,
    opened: sheet,
    rowsOf: (record) => record.details ?? [],
    asSent,
    save: (p_id, p: OncologySheetParams) =>
      callAppRpc('onco_diagnosis_save', { p_patient: patientId, p_id, p }),
  });
  // Built once for each rendering and shared, so that the withdraw button reads the answers by the
  // same questions as the form asks.
  const questions = questionsAbout(asked);
  return (
    <SimplePage title={pickLocalized('Fiche oncologique', 'Oncology sheet')} subtitle={name}>
      <FormTask
        name="oncology sheet"
        about={`${patientId} ${sheet?.id ?? ''}`}
        submitLabel={pickLocalized('Enregistrer', 'Save')}
        questions={[
          ...questions,
          {
            kind: 'own',
            view: sheet && (
              <WithdrawButton
                withdraw={(answers) => change({ ...paramsOf(answers, asked), entered_in_error: true })}
                questions={questions}
              />
            ),
          },
        ]}
        start={
          sheet
            ? {
                site: sheet.cancer_site,
                histology: sheet.histology ?? '',
                stageSystem: sheet.stage_system ?? '',
                stage: sheet.stage ?? '',
                notes: sheet.notes ?? '',
                diagnosis: sheet.diagnosis_id ?? noDiagnosis,
                diagnosedOn: sheet.diagnosed_on,
              }
            : undefined
        }
        explain={explainEntry}
        save={(answers, sending) => save(paramsOf(answers, asked), sending)}
      />
    </SimplePage>
  );
}

interface WithdrawButtonProps {
  questions: ReturnType<typeof questionsAbout>;
  /**
   * Has to reject when the backend refuses: the button goes on to mark the form as saved and close
   * the page as soon as this resolves.
   */
  withdraw: (answers: SheetAnswers) => Promise<void>;
}

/** Takes a sheet out of the record that should never have been there; the backend keeps it, marked as such. */
function WithdrawButton({ questions, withdraw }: WithdrawButtonProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const page = usePage();
  // The values come from the surrounding form, which is why this button is handed over as one of
  // its questions and not placed beside it.
  const form = useFormMap();
  const { isBusy, failure, run } = useWork();
  return (
    <>
      {failure !== null && <ErrorBanner message={text(explainEntry(failure))} />}
      <TextButton
        danger
        label={pickLocalized('Saisie erronée : retirer', 'Entered in error: remove')}
        busy={isBusy}
        onPress={() =>
          void run(async () => {
            // Awaited before anything is closed. If it fails, the steps below are skipped, the
            // page stays open with what was typed, and the failure appears above the button.
            await withdraw(readAnswers(questions, form.values()));
            // Nothing that was typed here waits for anybody any more.
            form.markSaved();
            form.change({});
            page.close(true);
          })
        }
      />
    </>
  );
}
