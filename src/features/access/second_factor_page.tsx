import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundContentCopy from '~icons/ic/round-content-copy';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundPhonelinkErase from '~icons/ic/round-phonelink-erase';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { hasProfessionalSpace, workspaceAccessProvider } from '../../core/account/workspace_access';
import { toAppError } from '../../core/errors/app_error';
import { type Explain, failureSentence } from '../../core/errors/refusal';
import { FormTask } from '../../core/form/form_task';
import { usePage } from '../../core/navigation/page_context';
import { popOrGo, push } from '../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { copyText } from '../../core/platform/clipboard';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { QrCode } from '../../core/ui/facts/qr_code';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { requestNewAuthenticator } from './account_security/account_recovery';
import { hasOpenRecoveryRequest, identityOverviewProvider } from './account_security/identity_overview';
import { AgentQuestion } from './account_security/recovery_sections';
import { codeQuestion, wrongCode } from './code_question';
import { secondFactorProvider, verifySecondFactor } from './second_factor';
import styles from './second_factor_page.module.css';

/** Confirms a sign-in with the code of an authenticator application, which learns its key here the first time. */
export function SecondFactorPage() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const factor = useQuery(secondFactorProvider(page.key));
  const { data: access } = useQuery(workspaceAccessProvider);
  return (
    <SimplePage
      title={pickLocalized('Second facteur', 'Second factor')}
      icons={
        <IconButton
          label={pickLocalized('Fermer', 'Close')}
          icon={<IcRoundClose />}
          onPress={() => popOrGo(page, '/')}
        />
      }
    >
      <AsyncContent of={factor}>
        {({ id, enrolment }) => (
          <>
            {!enrolment && access?.mfaOk && (
              <InfoNote icon={<IcRoundVerifiedUser />} tone="teal">
                {pickLocalized('Votre connexion est déjà confirmée.', 'Your sign-in is already confirmed.')}
              </InfoNote>
            )}
            <CodeForm key={id} factorId={id}>
              {enrolment ? (
                <Enrolment {...enrolment} />
              ) : (
                <p>
                  {pickLocalized(
                    "Saisissez le code à 6 chiffres de votre application d'authentification.",
                    'Enter the 6-digit code from your authenticator app.',
                  )}
                </p>
              )}
            </CodeForm>
            {!enrolment && <ChangedPhone />}
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

/** For whoever can't have a code any more, because the authenticator application was on another phone. */
function ChangedPhone() {
  const pickLocalized = usePickLocalized();
  const { data: overview } = useQuery({ ...identityOverviewProvider, refetchOnWindowFocus: 'always' });
  if (!overview || !hasOpenRecoveryRequest(overview)) {
    return (
      <TextButton
        icon={<IcRoundPhonelinkErase />}
        label={pickLocalized("J'ai changé de téléphone", 'I changed phones')}
        onPress={requestNewAuthenticator}
      />
    );
  }
  const isAsked = overview.recovery_requests?.some(({ status }) => status === 'INFO_REQUESTED');
  if (isAsked) return <AgentQuestion overview={overview} reason="LOST_PHONE" />;
  return (
    <>
      <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
        {pickLocalized(
          'Un agent examine votre demande de récupération. Vous recevrez sa réponse par e-mail.',
          'An agent is reviewing your recovery request. You will get the answer by email.',
        )}
      </InfoNote>
      <TextButton
        label={pickLocalized('Voir ma demande', 'See my request')}
        onPress={() => push('/identity/account')}
      />
    </>
  );
}

function Enrolment({ uri, secret }: { uri: string; secret: string }) {
  const pickLocalized = usePickLocalized();
  const copy = () =>
    copyText(secret).then(
      () => showMessageSnack(pickLocalized('Clé copiée.', 'Key copied.')),
      showErrorSnack,
    );
  return (
    <>
      <p>
        {pickLocalized(
          "Scannez ce code avec une application d'authentification (codes à 6 chiffres), puis saisissez le code affiché.",
          'Scan this code with an authenticator app (6-digit codes), then enter the code shown.',
        )}
      </p>
      <div className={styles.key}>
        <QrCode
          text={uri}
          size={200}
          label={pickLocalized(
            "Code QR pour l'application d'authentification",
            'QR code for the authenticator app',
          )}
        />
        <p>
          {pickLocalized('Ou saisissez la clé : ', 'Or enter the key: ')}
          <span className={styles.secret}>{secret}</span>
        </p>
        <p>
          {pickLocalized(
            "Sur ce téléphone : installez une application d'authentification, puis collez-y la clé.",
            'On this phone: install an authenticator app, then paste the key there.',
          )}
        </p>
        <TextButton
          icon={<IcRoundContentCopy />}
          label={pickLocalized('Copier la clé', 'Copy the key')}
          onPress={copy}
        />
      </div>
    </>
  );
}

const explain: Explain = (failure) =>
  toAppError(failure).kind === 'network' ? failureSentence(failure) : wrongCode;

function CodeForm({ factorId, children }: { factorId: string; children: ReactNode }) {
  const page = usePage();
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const { data: access } = useQuery(workspaceAccessProvider);
  return (
    <FormTask
      name="second_factor"
      about={null}
      submitLabel={pickLocalized('Vérifier', 'Verify')}
      questions={[codeQuestion]}
      explain={explain}
      save={async ({ code }) => {
        await verifySecondFactor(factorId, code);
        void holders.invalidateQueries(workspaceAccessProvider);
      }}
      onSaved={() => popOrGo(page, access && !hasProfessionalSpace(access) ? '/' : '/pro')}
    >
      {children}
    </FormTask>
  );
}
