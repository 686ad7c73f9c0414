import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';
import { useOnboardingState } from '../../../core/account/onboarding';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { usePage, useWhileOpen } from '../../../core/navigation/page_context';
import { showStep } from '../../../core/navigation/page_stack';
import { onNetworkBack } from '../../../core/platform/network';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { BrandLogoMark } from '../../../core/ui/brand_logo_mark';
import { ErrorBanner } from '../../../core/ui/error_banner';
import { OutlinedButton } from '../../../core/ui/outlined_button';
import { PrimaryButton } from '../../../core/ui/primary_button';
import { Spinner } from '../../../core/ui/spinner';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { SignOutButton } from '../../accounts/sign_out_button';
import { applicationWizardFor } from '../wizards/application_wizard_for';
import { applicationSubmission } from './application_submission';
import styles from './application_submission_page.module.css';
import { applicationSubmitMessage } from './application_submit_message';
import { keepUnfinished } from './kept_application';

/** Where professionals and organisations apply, or see what was filled in at sign-up being sent. */
export function ApplicationSubmissionPage() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [submission] = useState(applicationSubmission);
  const stage = useStore(submission.stage);
  const accountKind = useOnboardingState()?.accountKind ?? 'DOCTOR';

  useWhileOpen(() => {
    void submission.resumePendingApplication();
    return () => {};
  });

  if (stage.is === 'filledIn') {
    return applicationWizardFor({
      accountKind,
      mode: 'complete',
      initial: stage.entered,
      header: (
        <div className={styles.header}>
          <SignOutButton />
        </div>
      ),
      onKeep: (entered) => void keepUnfinished(entered),
      async onSubmit(form) {
        showStep(page, 0);
        await submission.submitApplication(form);
      },
    });
  }
  return (
    <main className={styles.page}>
      <div className={styles.content}>
        <h1 className={hidden.hidden} tabIndex={-1}>
          {pickLocalized('Mon dossier', 'My application')}
        </h1>
        <BrandLogoMark size={80} />
        <div role="status" className={styles.sending}>
          {stage.is === 'loading' && <Spinner />}
          {stage.is === 'sending' && (
            <>
              <Spinner />
              {pickLocalized(
                'Envoi de votre dossier et de vos documents…',
                'Sending your file and documents…',
              )}
            </>
          )}
        </div>
        {stage.is === 'stopped' && (
          <Stopped
            {...stage}
            onRetry={() => submission.submitApplication(stage.form)}
            onEdit={() => submission.editForm(stage.form)}
          />
        )}
        <SignOutButton />
      </div>
    </main>
  );
}

interface StoppedProps {
  verdict?: JsonMap;
  failure?: unknown;
  onRetry: () => void;
  onEdit: () => void;
}

function Stopped({ verdict, failure, onRetry, onEdit }: StoppedProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const retryAfterCut = useEffectEvent(() => {
    if (!verdict && toAppError(failure).kind === 'network') onRetry();
  });
  useEffect(() => onNetworkBack(() => retryAfterCut()), []);
  return (
    <>
      <ErrorBanner
        message={
          verdict ? applicationSubmitMessage(pickLocalized, verdict) : toAppError(failure).messageIn(language)
        }
      />
      <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />
      <OutlinedButton label={pickLocalized('Modifier le formulaire', 'Edit the form')} onPress={onEdit} />
    </>
  );
}
