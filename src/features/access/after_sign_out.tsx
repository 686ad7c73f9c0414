import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import { sessionProvider } from '../../core/account/session';
import { useReadOnce } from '../../core/form/use_read_once';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { EmergencyCallButtons } from '../../core/ui/buttons/emergency_call_buttons';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SupportContacts } from '../help/support_contacts';
import { costOfAlert } from './sign_out_costs';
import { allOutboxes, readUnsent } from './unsent_words';

interface AfterSignOutProps {
  /** Signing in again wouldn't help. */
  isShutOut: boolean;
}

/** What somebody can do who was signed out without asking for it: call support, or send what still waits here. */
export function AfterSignOut({ isShutOut }: AfterSignOutProps) {
  const { leaverId } = sessionProvider();
  if (isShutOut) return <SupportContacts />;
  return leaverId && <LeftHere leaverId={leaverId} />;
}

function LeftHere({ leaverId }: { leaverId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const alert = useReadOnce(() => costOfAlert(leaverId).catch(() => false as const));
  const unsent = useReadOnce(() => readUnsent(allOutboxes, leaverId).catch(() => []));
  const what = unsent?.map(text).join(', ');
  return (
    <>
      {alert && (
        <>
          <ErrorBanner message={text(alert)} />
          <EmergencyCallButtons />
        </>
      )}
      {what && (
        <InfoNote icon={<IcRoundCloudOff />} tone="orange">
          {pickLocalized(
            `Pas encore envoyé depuis ce téléphone : ${what}. Reconnectez-vous ici pour que cela parte.`,
            `Not sent yet from this phone: ${what}. Sign in here again to send it.`,
          )}
        </InfoNote>
      )}
    </>
  );
}
