import { useQuery } from '@tanstack/react-query';
import IcRoundSecurity from '~icons/ic/round-security';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { refusalText } from '../../core/errors/refusal';
import { push } from '../../core/navigation/page_stack';
import { useWording, type Wording } from '../../core/text/wording';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../core/ui/facts/info_note';

/** Insurers and mutuals confirm their sign-in before they read or decide anything. */
export const codeNeeded: Wording = [
  "Assurances et mutuelles : confirmez d'abord votre connexion avec une application d'authentification.",
  'Insurers and mutuals: first confirm your sign-in with an authenticator app.',
];

export const enterCode: Wording = ['Confirmer ma connexion', 'Confirm my sign-in'];

export const openCodePage = () => push('/mfa');

/** The database's own code for a missing right may stand in any part of its answer. */
export const isMissingRight = (failure: unknown): boolean =>
  /42501|FORBIDDEN/.test(`${refusalText(failure)} ${JSON.stringify(failure)}`);

/** Leads an insurer who has signed in with her password alone to what her decisions need. */
export function InsurerCodeNote() {
  const text = useWording();
  const { data: access } = useQuery(workspaceAccessProvider);
  return (
    access?.mfaOk === false && (
      <>
        <InfoNote icon={<IcRoundSecurity />} tone="orange">
          {text(codeNeeded)}
        </InfoNote>
        <TonalButton label={text(enterCode)} onPress={openCodePage} />
      </>
    )
  );
}
