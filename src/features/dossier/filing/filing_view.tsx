import { useEffect, useEffectEvent } from 'react';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { useLateHeading } from '../../../core/navigation/page_focus';
import { push } from '../../../core/navigation/page_stack';
import { onNetworkBack } from '../../../core/platform/network';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { BrandLogoMark } from '../../../core/ui/brand/brand_logo_mark';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { Spinner } from '../../../core/ui/pages/spinner';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { SignOutButton } from '../../access/sign_out_button';
import type { Stage, Stopped } from './application_submission';
import styles from './application_submission_page.module.css';
import { applicationSubmitMessage } from './application_submit_message';

interface Ways {
  onRetry: (form: JsonMap) => void;
  onEdit: (form: JsonMap) => void;
}

/** An application on its way, or why it hasn't arrived. */
export function FilingView({ stage, ...ways }: Ways & { stage: Stage }) {
  const pickLocalized = usePickLocalized();
  return (
    <main className={styles.page}>
      <div className={styles.content}>
        <h1 ref={useLateHeading()} className={hidden.hidden} tabIndex={-1}>
          {pickLocalized('Mon dossier', 'My application')}
        </h1>
        <BrandLogoMark size={80} />
        <div role="status" className={styles.progress}>
          {(stage.is === 'loading' || stage.is === 'sending') && <Spinner />}
          {stage.is === 'sending' &&
            pickLocalized('Envoi de votre dossier et de vos documents…', 'Sending your file and documents…')}
        </div>
        {stage.is === 'stopped' && <WaysOn {...stage} {...ways} />}
        <SignOutButton />
      </div>
    </main>
  );
}

function WaysOn({ form, verdict, failure, onRetry, onEdit }: Stopped & Ways) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const retryAfterCut = useEffectEvent(() => {
    if (!verdict && toAppError(failure).kind === 'network') onRetry(form);
  });
  useEffect(() => onNetworkBack(() => retryAfterCut()), []);
  return (
    <>
      <ErrorBanner
        message={
          verdict ? applicationSubmitMessage(pickLocalized, verdict) : toAppError(failure).messageIn(language)
        }
      />
      <p>
        {pickLocalized(
          "Votre dossier n'est pas encore envoyé. Il reste sur ce téléphone : vous n'aurez rien à retaper.",
          "Your file hasn't been sent yet. It stays on this phone: you won't have to type anything again.",
        )}
      </p>
      <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={() => onRetry(form)} />
      {/* A document that was refused meanwhile isn't sent again with the form. */}
      {String(verdict?.reason).startsWith('IDENTITY_') && (
        <OutlinedButton
          label={pickLocalized("Ajouter ma pièce d'identité", 'Add my identity document')}
          onPress={() => push('/identity/submit')}
        />
      )}
      <OutlinedButton
        label={pickLocalized('Modifier le formulaire', 'Edit the form')}
        onPress={() => onEdit(form)}
      />
    </>
  );
}
