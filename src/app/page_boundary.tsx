import { Component, type ReactNode, useEffect, useState } from 'react';
import { type ToldFailure, tellFailure } from '../core/errors/tell_failure';
import { goBack, leadsBack } from '../core/navigation/page_stack';
import { retryPageFiles } from '../core/platform/late_files';
import { onNetworkBack } from '../core/platform/network';
import { hasTypedWork } from '../core/platform/typed_work';
import { usePickLocalized } from '../core/text/language';
import { useWording } from '../core/text/wording';
import { PrimaryButton } from '../core/ui/buttons/primary_button';
import { TextButton } from '../core/ui/buttons/text_button';
import styles from './entrance/centred_page.module.css';

/** Catches what fails in one page, so that the others stay as they are. */
export class PageBoundary extends Component<{ children: ReactNode }, { failure: unknown }> {
  override state = { failure: null as unknown };

  static getDerivedStateFromError(failure: unknown) {
    return { failure: failure ?? new Error('Unknown failure') };
  }

  override render() {
    const { failure } = this.state;
    return failure ? <FailedPage failure={failure} retry={this.retry} /> : this.props.children;
  }

  private retry = () => {
    retryPageFiles();
    this.setState({ failure: null });
  };
}

function FailedPage({ failure, retry }: { failure: unknown; retry: () => void }) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const [error, setError] = useState<ToldFailure | null>(null);
  useEffect(() => void tellFailure(failure).then(setError), [failure]);
  useEffect(
    () =>
      onNetworkBack(() => {
        // The application may have to start anew for it.
        if (!hasTypedWork()) retry();
      }),
    [retry],
  );
  const again =
    error?.kind === 'newVersion'
      ? pickLocalized('Redémarrer', 'Restart')
      : pickLocalized('Réessayer', 'Try again');
  return (
    <main className={styles.page}>
      <p role="alert">{error && wording(error.sentence)}</p>
      <PrimaryButton label={again} onPress={retry} />
      {leadsBack() && <TextButton label={pickLocalized('Retour', 'Back')} onPress={goBack} />}
    </main>
  );
}
