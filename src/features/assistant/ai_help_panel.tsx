import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { useOnboardingState } from '../../core/account/onboarding';
import { usePage } from '../../core/navigation/page_context';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { Spinner } from '../../core/ui/pages/spinner';
import { AiContent } from './ai_content';
import { type AiHelpResult, type AiHelpSubject, aiHelpResultProvider, isFailed } from './ai_help';
import { type AiOutput, isBeingPrepared } from './ai_output';
import styles from './ai_texts.module.css';
import { useAiHelpRequest } from './use_ai_help_request';
import { useFollowed } from './use_followed';

const isAwaited = (result: AiHelpResult | null) => isBeingPrepared(result?.status);

/** What the AI says about the data of a page, and the way to ask it. */
export function AiHelpPanel(asked: AiHelpSubject) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const ownId = useOnboardingState()?.patientId ?? null;
  const subject = { ...asked, patientId: asked.patientId ?? ownId };
  const { read, followAnew } = useFollowed(aiHelpResultProvider(subject), {
    isPending: isAwaited,
    pause: 3_000,
    mostReads: 40,
  });
  const request = useAiHelpRequest(subject, followAnew);
  return (
    <DialogFrame isTall={75} icon={<IcRoundAutoAwesome />} title={pickLocalized("Aide de l'IA", 'AI help')}>
      <div className={styles.panel}>
        <p className={styles.disclaimer}>
          {pickLocalized(
            'Explication et orientation, sans diagnostic : votre médecin reste votre référence.',
            'Explanation and guidance, no diagnosis: your doctor remains your reference.',
          )}
        </p>
        {request.notice && <ErrorBanner message={text(request.notice)} />}
        <AsyncContent of={read}>
          {(result) => (
            <>
              {isAwaited(result) && (
                <Spinner
                  label={pickLocalized("L'IA prépare sa réponse…", 'The AI is preparing its answer…')}
                />
              )}
              {result?.output && <Answer {...result.output} isOwn={subject.patientId === ownId} />}
              {isFailed(result) && (
                <p>
                  {pickLocalized(
                    "L'IA n'a pas pu répondre. Réessayez.",
                    'The AI could not answer. Try again.',
                  )}
                </p>
              )}
              <PrimaryButton
                label={
                  result?.output
                    ? pickLocalized('Nouvelle analyse', 'New analysis')
                    : pickLocalized("Demander à l'IA", 'Ask the AI')
                }
                icon={<IcRoundAutoAwesome />}
                disabled={!subject.patientId || isAwaited(result)}
                busy={request.isBusy}
                onPress={request.requestAiHelp}
              />
            </>
          )}
        </AsyncContent>
      </div>
    </DialogFrame>
  );
}

function Answer({
  content,
  explanation,
  limitations,
  isUrgent,
  isSimulated,
  isOwn,
}: AiOutput & { isOwn: boolean }) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  return (
    <>
      {isSimulated && (
        <p className={styles.simulated}>
          {pickLocalized('SIMULATION (serveur de test)', 'SIMULATION (test server)')}
        </p>
      )}
      {isUrgent && (
        <p className={styles.warning}>
          {pickLocalized(
            "Signes possibles d'urgence : appelez les secours ou rendez-vous aux urgences.",
            'Possible warning signs: call emergency services or go to the emergency department.',
          )}
        </p>
      )}
      {isUrgent && isOwn && (
        <PrimaryButton
          danger
          label={pickLocalized('Urgence', 'Emergency')}
          icon={<IcRoundEmergency />}
          onPress={() => {
            page.close();
            void push('/emergency');
          }}
        />
      )}
      <AiContent value={content} />
      {(explanation || limitations) && (
        <div className={styles.reasons}>
          {explanation && <p>{explanation}</p>}
          {limitations && (
            <p>
              <em>{limitations}</em>
            </p>
          )}
        </div>
      )}
    </>
  );
}
