import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import type { SignOutNotice } from '../../core/account/session';
import { useReadOnce } from '../../core/form/use_read_once';
import { keptQueue } from '../../core/offline/kept_queue';
import type { OutboxName } from '../../core/platform/kept_names';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SupportContacts } from '../help/support_contacts';
import { allOutboxes } from './unsent_words';

/** What somebody can do who was signed out without asking for it: call support, or send what still waits here. */
export function AfterSignOut({ notice }: { notice: SignOutNotice }) {
  return notice === 'endedElsewhere' || notice === 'lockLost' ? <LeftHere /> : <SupportContacts />;
}

async function readLeftHere() {
  const names = Object.keys(allOutboxes) as OutboxName[];
  const empty = await Promise.all(names.map((name) => keptQueue(name).isEmpty()));
  return [...new Set(names.filter((_, index) => !empty[index]).map((name) => allOutboxes[name]))];
}

function LeftHere() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const left = useReadOnce(() => readLeftHere().catch(() => []));
  if (!left?.length) return null;
  const what = left.map(text).join(', ');
  return (
    <InfoNote icon={<IcRoundCloudOff />} tone="orange">
      {pickLocalized(
        `Pas encore envoyé depuis ce téléphone : ${what}. Reconnectez-vous ici pour que cela parte.`,
        `Not sent yet from this phone: ${what}. Sign in here again to send it.`,
      )}
    </InfoNote>
  );
}
