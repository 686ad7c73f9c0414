import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundVerified from '~icons/ic/round-verified';
import type { DirectoryEntry } from '../../../../contract/connect/conversations';
import { accountKindBadge, accountKindLabel } from '../../../core/account/account_kinds';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { toneStyle } from '../../../core/text/tone';
import { PresenceDot } from '../../../core/ui/facts/presence_dot';
import { Unbroken } from '../../../core/ui/facts/unbroken';
import { ListRow } from '../../../core/ui/lists/list_row';
import { Spinner } from '../../../core/ui/pages/spinner';
import { AvailabilityWord } from '../availability/availability_word';
import { PresenceAvatar } from '../availability/presence_avatar';
import styles from './directory_result_card.module.css';
import { startDirectoryInquiry, useStartConversation } from './start_conversation';

/** Whether one writes to somebody in person, not to an organisation. */
export const isPerson = ({ kind }: DirectoryEntry): boolean => kind === 'DOCTOR' || kind === 'NURSE';

interface DirectoryResultCardProps {
  entry: DirectoryEntry;
  isAvailable: boolean | undefined;
}

/** Somebody in the directory; a tap opens the conversation. */
export function DirectoryResultCard({ entry, isAvailable }: DirectoryResultCardProps) {
  const pickLocalized = usePickLocalized();
  const inquiry = useStartConversation(startDirectoryInquiry);
  const { kind, license_number, zone_label } = entry;
  const name = entry.name ?? '';
  // The mark never stands alone on a line.
  const lastWord = name.lastIndexOf(' ') + 1;
  const { icon, tone } = accountKindBadge(kind);
  const end =
    isAvailable === undefined ? (
      <IcRoundChevronRight />
    ) : (
      <span className={styles.presence}>
        <span aria-hidden="true">
          <PresenceDot available={isAvailable} size={14} />
        </span>
        <AvailabilityWord isAvailable={isAvailable} />
      </span>
    );
  return (
    <ListRow
      tone={isPerson(entry) ? undefined : tone}
      leading={
        isPerson(entry) ? (
          <span className={styles.person} style={toneStyle(tone)}>
            <PresenceAvatar
              photoPath={entry.photo_path}
              initials={nameInitials(name)}
              radius={20}
              tone={tone}
              isAvailable={isAvailable}
            />
            <span className={styles.badge}>{icon}</span>
          </span>
        ) : (
          icon
        )
      }
      title={
        <>
          {name.slice(0, lastWord)}
          <Unbroken>
            {name.slice(lastWord)}{' '}
            <IcRoundVerified
              className={styles.verified}
              aria-hidden={false}
              role="img"
              aria-label={pickLocalized('Vérifié', 'Verified')}
            />
          </Unbroken>
        </>
      }
      subtitle={
        <>
          <span className={styles.kind} style={toneStyle(tone)}>
            {pickLocalized(entry.subtitle_fr, entry.subtitle_en) ?? accountKindLabel(pickLocalized, kind)}
          </span>
          {license_number && (
            <span>
              {pickLocalized("N° d'ordre : ", 'Licence no.: ')}
              <Unbroken>{license_number}</Unbroken>
            </span>
          )}
          {zone_label && <span className={styles.zone}>{zone_label}</span>}
        </>
      }
      trailing={inquiry.asked ? <Spinner /> : end}
      onPress={() => inquiry.start(entry)}
    />
  );
}
