import { useState } from 'react';
import IcRoundDevicesOther from '~icons/ic/round-devices-other';
import { sessionProvider } from '../../core/account/session';
import { SessionNotifier } from '../../core/account/session_notifier';
import { describeDevice } from '../../core/account/session_registration';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { SimplePage } from '../../core/ui/pages/simple_page';
import styles from './session_conflict_page.module.css';

/** Asks before another device is signed out. */
export function SessionConflictPage() {
  const pickLocalized = usePickLocalized();
  const device = describeDevice(sessionProvider((session) => session.conflict));
  const [isBusy, setBusy] = useState(false);

  async function takeOver() {
    setBusy(true);
    await SessionNotifier.registerSession(true);
    setBusy(false);
  }

  return (
    <SimplePage title={pickLocalized('Compte déjà connecté', 'Account already signed in')}>
      <div className={styles.content}>
        <IcRoundDevicesOther className={styles.icon} aria-hidden="true" />
        <p>
          {pickLocalized(
            `Votre compte Tuvela est ouvert sur un autre appareil (${device}). Si vous continuez, cet appareil sera déconnecté.`,
            `Your Tuvela account is open on another device (${device}). If you continue, that device will be signed out.`,
          )}
        </p>
        <p>
          {pickLocalized('Celui que vous tenez reste connecté.', 'The one in your hands stays signed in.')}
        </p>
        <div className={styles.actions}>
          <PrimaryButton
            label={pickLocalized('Continuer ici', 'Continue here')}
            busy={isBusy}
            onPress={takeOver}
          />
          <TextButton
            label={pickLocalized('Annuler', 'Cancel')}
            disabled={isBusy}
            onPress={SessionNotifier.cancelTakeover}
          />
        </div>
      </div>
    </SimplePage>
  );
}
