import { useState } from 'react';
import { useStore } from 'zustand';
import { useOnboardingState } from '../../../core/account/onboarding';
import { usePage, useWhileOpen } from '../../../core/navigation/page_context';
import { showStep } from '../../../core/navigation/page_stack';
import { AnswersElsewhere } from '../../access/answers_elsewhere';
import { SignOutButton } from '../../access/sign_out_button';
import { WrongAccountKind } from '../../help/wrong_account_kind';
import { applicationWizardFor } from '../wizards/application_wizard_for';
import { applicationSubmission } from './application_submission';
import styles from './application_submission_page.module.css';
import { FilingView } from './filing_view';
import { keepUnfinished } from './kept_application';

/** Where professionals and organisations apply, or see what was filled in at sign-up being sent. */
export function ApplicationSubmissionPage() {
  const page = usePage();
  const [submission] = useState(applicationSubmission);
  const stage = useStore(submission.stage);
  const accountKind = useOnboardingState()?.accountKind ?? 'DOCTOR';

  useWhileOpen(() => {
    void submission.resumePendingApplication();
    return () => {};
  });

  if (stage.is !== 'filledIn') {
    return <FilingView stage={stage} onRetry={submission.submitApplication} onEdit={submission.editForm} />;
  }
  return applicationWizardFor({
    accountKind,
    mode: 'complete',
    initial: stage.entered,
    around: {
      above: (
        <>
          <div className={styles.leave}>
            <SignOutButton />
          </div>
          {Object.keys(stage.entered.form).length === 0 && <AnswersElsewhere />}
        </>
      ),
      below: <WrongAccountKind accountKind={accountKind} />,
    },
    onKeep: keepUnfinished,
    async onSubmit(form) {
      showStep(page, 0);
      await submission.submitApplication(form);
    },
  });
}
