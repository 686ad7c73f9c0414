import { useQuery } from '@tanstack/react-query';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { failureSentence, refusalText } from '../../core/errors/refusal';
import { push } from '../../core/navigation/page_stack';
import { useWording, type Wording } from '../../core/text/wording';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { ErrorBanner } from '../../core/ui/facts/error_banner';

/** What an insurer reads before she decides, and when she was refused. */
export const secondFactorNeeded: Wording = [
  'Pour publier une offre ou activer une adhésion, la vérification en deux étapes doit être activée (Profil › Sécurité).',
  'Publishing a plan or activating a membership requires two-step verification (Profile › Security).',
];

export const confirmSignIn: Wording = ['Confirmer ma connexion', 'Confirm my sign-in'];

export const openCodePage = () => push('/mfa');

/** The database's own code for a missing right may stand in any part of its answer. */
export const isMissingRight = (failure: unknown): boolean =>
  /42501|FORBIDDEN/.test(`${refusalText(failure)} ${JSON.stringify(failure)}`);

/** For whoever has signed in with her password alone: insurers need a second factor for whatever they do. */
export function ConfirmSignIn() {
  const text = useWording();
  const { data: access } = useQuery(workspaceAccessProvider);
  return access?.mfaOk === false && <TonalButton label={text(confirmSignIn)} onPress={openCodePage} />;
}

/** Why an organisation may not read what it has asked for. */
export function CoverageErrorNotice({ failure }: { failure: unknown }) {
  const text = useWording();
  const needed = text([
    'Assurances et mutuelles : la double authentification doit être activée (Profil › Sécurité du compte).',
    'Insurers and mutuals: two-factor authentication must be turned on (Profile › Account security).',
  ]);
  return (
    <>
      <ErrorBanner message={`${text(failureSentence(failure))}\n${needed}`} />
      <ConfirmSignIn />
    </>
  );
}
