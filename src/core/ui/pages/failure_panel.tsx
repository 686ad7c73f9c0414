import { Suspense } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { toAppError } from '../../errors/app_error';
import { lazyPage } from '../../navigation/lazy_page';
import { currentFullLocation } from '../../navigation/page_stack';
import { useLanguage, usePickLocalized } from '../../text/language';
import { TonalButton } from '../buttons/tonal_button';
import styles from './failure_panel.module.css';

/** The hosted backend may refuse professionals for that alone. */
const secondFactorRow = lazyPage(async () => (await import('./second_factor_row')).SecondFactorRow);

interface FailurePanelProps {
  /** What couldn't be read, where the page doesn't say it already. */
  name?: string;
  failure: unknown;
  /** Stand there instead of the reason. */
  words?: string;
  onRetry: () => void;
  /** The new attempt still runs. */
  busy?: boolean;
}

/** Stands where something should be that couldn't be read. */
export function FailurePanel({ name, failure, words, onRetry, busy }: FailurePanelProps) {
  const language = useLanguage();
  const pickLocalized = usePickLocalized();
  const error = toAppError(failure);
  const Mark = error.kind === 'network' ? IcRoundCloudOff : IcRoundErrorOutline;
  return (
    <div className={styles.panel}>
      <Mark aria-hidden="true" />
      <p role="alert">
        {name && <strong>{name}</strong>}
        {words ?? error.messageIn(language)}
      </p>
      {error.kind === 'forbidden' && currentFullLocation().startsWith('/pro/') && (
        <Suspense>{secondFactorRow({})}</Suspense>
      )}
      <TonalButton
        label={pickLocalized('Réessayer', 'Try again')}
        icon={<IcRoundRefresh />}
        busy={busy}
        onPress={onRetry}
      />
    </div>
  );
}
