import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { usePickLocalized } from '../../text/language';
import { useFormat } from '../../text/use_format';
import { TextButton } from '../buttons/text_button';
import { ListRow } from '../lists/list_row';

interface OfflineCopyBannerProps {
  savedAt: Date | string;
  onRetry: () => void;
  busy?: boolean;
}

/** Says that what stands below comes from the phone's own copy. */
export function OfflineCopyBanner({ savedAt, onRetry, busy }: OfflineCopyBannerProps) {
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
