import { useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import { isOpenForChanges } from '../../../../contract/dossier/verification';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { FormMapProvider } from '../../../core/form/form_field';
import type { FormItem, TextQuestion } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import type { FormMap } from '../../../core/form/form_map';
import { checkForm, missingAnswer } from '../../../core/form/form_problems';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { pageStack, push } from '../../../core/navigation/page_stack';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Form, leadToProblem } from '../../../core/ui/fields/form';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { markFileLinesRead } from '../../connect/notifications/settled_lines';
import { applicationSubmitMessage } from '../filing/application_submit_message';
import styles from './dossier_form.module.css';
import { emptiedSince } from './file_details';

interface DossierFormProps {
  form: FormMap;
  /** The name under which its answers are kept while they aren't saved; see `useKeptAnswers`. */
  keptAs: string;
  items: readonly FormItem[];
  status: string | null;
  /** The details that the backend has. */
  told: JsonMap;
  /** Without it nothing can be saved. */
  mustHave?: TextQuestion;
  /** Answers the names of the fields that the backend still needs. */
  onSave: () => Promise<readonly string[] | null>;
  /** Asks for the verification; answers what the backend says, or null when the person thinks better of it. */
  onSubmit: () => Promise<{ ok?: unknown; reason?: unknown } | null>;
  /** Reads the file again. */
  onChanged: () => Promise<unknown>;
  /** What can be added once the file has been saved; nothing before. */
  children?: ReactNode;
}

interface Outcome {
  text: string;
  /** What is still to do. */
  next?: string;
  isRefusal?: boolean;
  lacksIdentity?: boolean;
}

/** The part of a file that is filled in, saved as often as needed, and sent when it is complete. */
export function DossierForm(props: DossierFormProps) {
  const { form, keptAs, items, status, told, mustHave, onSave, onSubmit, onChanged, children } = props;
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const holders = useQueryClient();
  const text = useWording();
  const [running, setRunning] = useState<'save' | 'submit' | null>(null);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const [lastStatus, setLastStatus] = useState(status);
  const id = useId();
  const fields = useRef<HTMLDivElement>(null);
  const markSaved = useUnsavedAnswers(form, keptAs);
  // Fields keep what is typed in them; with each round they begin anew with what has been saved.
  const [round, setRound] = useState(0);
  // Whoever comes for what is missing needn't look for it.
  useEffect(() => leadToProblem(fields.current), []);
  const { key } = usePage();
  const isOnTop = pageStack(({ pages }) => pages.at(-1)?.key === key);
  // What was missing may be there once she is back from what she has opened over this page.
  if (!isOnTop && outcome?.isRefusal) setOutcome(null);
  if (status !== lastStatus) {
    setLastStatus(status);
    // The answer to what was sent has come.
    if (!isOpenForChanges(lastStatus)) setOutcome(null);
  }

  /** Whoever is told that something is missing is led there. */
  function tell(next: Outcome | null) {
    flushSync(() => setOutcome(next));
    leadToProblem(fields.current);
  }

  async function run(what: 'save' | 'submit', work: () => Promise<Outcome | null>) {
    setOutcome(null);
    if (mustHave && !checkForm(form, [mustHave])) {
      const lacking = pickLocalized('À compléter : ', 'To complete: ') + text(mustHave.label);
      tell({ text: lacking, isRefusal: true });
      return;
    }
    setRunning(what);
    try {
      tell(await work());
      await onChanged();
    } catch (failure) {
      setOutcome({ text: toAppError(failure).messageIn(language), isRefusal: true });
    } finally {
      setRunning(null);
    }
  }

  async function saveAnswers() {
    const answers = form.values();
    const missing = (await onSave()) ?? [];
    // What was told once is changed by another answer, and never by none.
    const stays = emptiedSince(answers, told);
    if (Object.keys(stays).length > 0) {
      form.change(stays);
      setRound(round + 1);
    }
    markSaved({ ...answers, ...stays });
    form.showProblems(Object.fromEntries(missing.map((name) => [name, missingAnswer])));
    return { missing, hasEmptied: Object.keys(stays).length > 0 };
  }

  const canSend = Boolean(children) && isOpenForChanges(status);

  const save = () =>
    run('save', async () => {
      const { missing, hasEmptied } = await saveAnswers();
      const saved = pickLocalized('Dossier enregistré.', 'File saved.');
      const toSend = pickLocalized(
        "Il reste à l'envoyer pour vérification.",
        'It still has to be sent for verification.',
      );
      const unchanged = pickLocalized(
        'Ce que vous avez effacé est resté : écrivez une autre réponse à sa place.',
        'What you erased has stayed: write another answer in its place.',
      );
      const next = [hasEmptied && unchanged, canSend && toSend].filter(Boolean).join(' ');
      if (missing.length === 0) return { text: saved, next };
      const refusal = { reason: 'FIELDS_MISSING', missing };
      return { text: applicationSubmitMessage(pickLocalized, refusal), isRefusal: true };
    });

  const submit = () =>
    run('submit', async () => {
      await saveAnswers();
      const answer = await onSubmit();
      if (!answer) return null;
      if (answer.ok !== true) {
        return {
          text: applicationSubmitMessage(pickLocalized, answer),
          isRefusal: true,
          lacksIdentity: String(answer.reason).startsWith('IDENTITY_'),
        };
      }
      void markFileLinesRead(holders).catch(() => {});
      return {
        text: pickLocalized(
          'Dossier envoyé. Vous serez notifié de la décision.',
          'File sent. You will be notified of the decision.',
        ),
      };
    });

  const half = Math.ceil(items.length / 2);
  const SaveButton = canSend ? OutlinedButton : PrimaryButton;
  return (
    <>
      <Form id={id} leadsOn onSubmit={save}>
        <div ref={fields} className={styles.parts}>
          <FormMapProvider key={round} form={form}>
            {[items.slice(0, half), items.slice(half)].map((part, index) => (
              <div key={index} className={styles.part}>
                <FormItems items={part} />
              </div>
            ))}
          </FormMapProvider>
          {children && (
            <div className={styles.part}>
              {children}
              <p className={styles.notice}>
                {pickLocalized(
                  "Un compte créé ne vaut pas autorisation d'exercer : l'équipe Tuvela vérifie chaque pièce auprès des organismes compétents. Les pièces restent confidentielles.",
                  'An account is not an authorisation to practise: the Tuvela team checks every document with the competent bodies. Documents remain confidential.',
                )}
              </p>
            </div>
          )}
        </div>
      </Form>
      <BottomBar>
        {/* A refusal is read out by itself. */}
        <div role={outcome?.isRefusal ? undefined : 'status'}>{outcome && <OutcomeNote {...outcome} />}</div>
        <SaveButton
          type="submit"
          form={id}
          label={pickLocalized('Enregistrer', 'Save')}
          busy={running === 'save'}
          disabled={running === 'submit'}
        />
        {canSend && (
          <PrimaryButton
            label={pickLocalized('Envoyer pour vérification', 'Send for verification')}
            busy={running === 'submit'}
            disabled={running === 'save'}
            onPress={submit}
          />
        )}
      </BottomBar>
    </>
  );
}

function OutcomeNote({ text, next, isRefusal, lacksIdentity }: Outcome) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.outcome}>
      {isRefusal ? (
        <ErrorBanner message={text} />
      ) : (
        <InfoNote icon={<IcRoundCheckCircle />} tone="teal">
          {text}
          {next && <p>{next}</p>}
        </InfoNote>
      )}
      {lacksIdentity && (
        <TonalButton
          label={pickLocalized("Joindre ma pièce d'identité", 'Attach my identity document')}
          onPress={() => push('/identity/submit')}
        />
      )}
    </div>
  );
}
