import { useEffect, useEffectEvent } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { isOffline, repeatUntilReachable } from '../../platform/network';
import { usePickLocalized } from '../../text/language';
import { useFormat } from '../../text/use_format';
import { TextButton } from '../buttons/text_button';
import { ListRow } from '../lists/list_row';

interface OfflineCopyBannerProps {
  /** Null when what is shown is an answer of the backend; there is nothing to say then. */
  savedAt: Date | null;
  onRetry: () => void;
  /** It is being read again. */
  busy: boolean;
}

/** Says that what stands below comes from the phone's own copy, until there is a network again. */
export const OfflineCopyBanner = ({ savedAt, ...retry }: OfflineCopyBannerProps) =>
  savedAt && <Banner savedAt={savedAt} {...retry} />;

function Banner({ savedAt, onRetry, busy }: OfflineCopyBannerProps & { savedAt: Date }) {
  const retry = useEffectEvent(() => {
    if (!busy && !isOffline()) onRetry();
  });
  useEffect(() => repeatUntilReachable(() => retry()), []);
  const pickLocalized = usePickLocalized();
  const saved = useFormat().dateTime(savedAt);
  return (
    <ListRow
      leading={<IcRoundCloudOff />}
      tone="grey"
      title={pickLocalized('Hors ligne', 'Offline')}
      subtitle={pickLocalized(
        `Copie enregistrée sur ce téléphone le ${saved}. Elle n'est peut-être plus à jour.`,
        `Copy saved on this phone on ${saved}. It may no longer be up to date.`,
      )}
      action={
        <TextButton
          label={pickLocalized('Réessayer', 'Try again')}
          icon={<IcRoundRefresh />}
          busy={busy}
          onPress={onRetry}
        />
      }
    />
  );
}
