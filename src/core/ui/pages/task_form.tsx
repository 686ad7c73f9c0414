import { type ReactNode, useId, useRef } from 'react';
import { type Explain, failureSentence } from '../../errors/refusal';
import { useWording } from '../../text/wording';
import pairStyles from '../buttons/button_pair.module.css';
import { OutlinedButton } from '../buttons/outlined_button';
import { PrimaryButton } from '../buttons/primary_button';
import { ErrorBanner } from '../facts/error_banner';
import { UploadProgress } from '../facts/upload_progress';
import { Form } from '../fields/form';
import { BottomBar } from './bottom_bar';
import { StepIndicator } from './step_indicator';
import styles from './task_form.module.css';
import { useStepHeading } from './use_step_heading';
import { useWork } from './use_work';

interface TaskFormProps {
  /** What the main button does. It stays in reach at the bottom of the page, also above the phone's keyboard. */
  submitLabel: string;
  /** Nothing can be sent yet. */
  disabled?: boolean;
  /**
   * Gets what the named fields hold. The button is busy until its promise ends, and the page stays; when it fails,
   * the reason is shown and everything typed is still there.
   */
  onSubmit: (fields: FormData, onProgress: (share: number) => void, isOther: boolean) => unknown;
  /** What else can be done with the same fields, such as keeping a draft; `onSubmit` hears which of both it is. */
  otherLabel?: string;
  /** Why the person can't go on, where no request has failed. */
  refusal?: string | null;
  /** For refusals of the backend that have sentences of their own here. */
  explain?: Explain;
  /** The names of the steps, for a task that has several, and which of them shows, counted from 0. */
  steps?: readonly string[];
  step?: number;
  /** The fields; `FieldGroup` holds those that belong together. */
  children: ReactNode;
}

/** What is filled in and sent on a page: the fields, and the button that everything here is for. */
export function TaskForm(props: TaskFormProps) {
  const { submitLabel, disabled, onSubmit, refusal, steps, step = 0, children } = props;
  const { explain = failureSentence, otherLabel } = props;
  const text = useWording();
  const id = useId();
  const { isBusy, failure, progress, run } = useWork();
  const heading = useStepHeading<HTMLHeadingElement>(step);
  const isOther = useRef(false);
  const submitOther = () => {
    const form = document.getElementById(id);
    isOther.current = true;
    if (form instanceof HTMLFormElement) form.requestSubmit();
    isOther.current = false;
  };
  const problem = refusal ?? (failure === null ? null : text(explain(failure)));
  return (
    <>
      {steps && (
        <h2 ref={heading} className={styles.step} tabIndex={-1}>
          <StepIndicator titles={steps} current={step} />
        </h2>
      )}
      <Form
        id={id}
        leadsOn
        busy={isBusy}
        onSubmit={(fields) => void run((onProgress) => onSubmit(fields, onProgress, isOther.current))}
      >
        <div key={step} className={styles.fields}>
          {children}
        </div>
      </Form>
      <BottomBar>
        <UploadProgress share={progress} />
        {problem && <ErrorBanner message={problem} />}
        <div className={otherLabel && pairStyles.pair}>
          {otherLabel && (
            <OutlinedButton label={otherLabel} disabled={disabled || isBusy} onPress={submitOther} />
          )}
          <PrimaryButton type="submit" form={id} label={submitLabel} busy={isBusy} disabled={disabled} />
        </div>
      </BottomBar>
    </>
  );
}
