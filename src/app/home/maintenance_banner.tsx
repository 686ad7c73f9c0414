import { useQuery } from '@tanstack/react-query';
import IcRoundConstruction from '~icons/ic/round-construction';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import styles from './maintenance_banner.module.css';
import { type PlatformStatus, platformStatusProvider } from './platform_status';

export function MaintenanceBanner() {
  const read = useQuery(platformStatusProvider);
  return (
    <KeptRoom of={read} name="maintenance">
      {read.data?.maintenance && <Announcement {...read.data} />}
    </KeptRoom>
  );
}

function Announcement({ messageFr, messageEn, until }: PlatformStatus) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const message = pickLocalized(messageFr, messageEn);
  const time = until && format.time(until);
  return (
    <section className={styles.banner}>
      <IcRoundConstruction aria-hidden="true" />
      <div className={styles.texts}>
        <h2 className={styles.title}>{pickLocalized('Maintenance en cours', 'Maintenance in progress')}</h2>
        {message && <p className={styles.message}>{message}</p>}
        {time && <p>{pickLocalized(`Fin prévue vers ${time}.`, `Expected to end around ${time}.`)}</p>}
        <p>
          {pickLocalized(
            'Les urgences restent disponibles à tout moment.',
            'Emergencies remain available at all times.',
          )}
        </p>
      </div>
    </section>
  );
}
