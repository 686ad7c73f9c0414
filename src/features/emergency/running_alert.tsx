import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import { failureSentence } from '../../core/errors/refusal';
import { mayOpen, push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Card } from '../../core/ui/lists/card';
import { useWork } from '../../core/ui/pages/use_work';
import { EmergencyNumbers } from './emergency_numbers';
import { EmergencyService, type EmergencyTriggerResult, emergencyStatusProvider } from './emergency_service';
import { emergencyStatusText } from './emergency_words';
import styles from './running_alert.module.css';

/** What becomes of an alert that has arrived. */
export function RunningAlert({ result }: { result: EmergencyTriggerResult }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const event = useQuery(emergencyStatusProvider(result.eventId));
  const status = event.data?.status ?? 'OPEN';
  return (
    <>
      <Card>
        <p role="status" className={styles.status}>
          {text(emergencyStatusText(result.respondersNotified, event.data))}
        </p>
        {status === 'ACCEPTED' && mayOpen('/connect') && (
          <TonalButton
            label={pickLocalized('Ouvrir Tuvela Connect', 'Open Tuvela Connect')}
            onPress={() => push('/connect')}
          />
        )}
      </Card>
      <EmergencyNumbers numbers={result.publicNumbers} />
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          "Tuvela alerte les professionnels inscrits et disponibles ; il ne garantit pas l'arrivée d'une ambulance ni d'un service extérieur.",
          'Tuvela alerts registered, available professionals; it does not guarantee an ambulance or any outside service.',
        )}
      </InfoNote>
      {['OPEN', 'ACCEPTED', 'EN_ROUTE'].includes(status) && (
        <CancelButton eventId={result.eventId} onSettled={event.refetch} />
      )}
    </>
  );
}

/** Whoever taps twice on the alert mustn't cancel it with the second tap. */
const untilPressable = 2_000;

function CancelButton({ eventId, onSettled }: { eventId: string; onSettled: () => Promise<unknown> }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [isPressable, setPressable] = useState(false);
  const { isBusy, failure, run } = useWork();

  useEffect(() => {
    const timer = setTimeout(() => setPressable(true), untilPressable);
    return () => clearTimeout(timer);
  }, []);

  const cancel = async () => {
    try {
      await EmergencyService.cancelEmergencyRequest(eventId);
    } finally {
      await onSettled();
    }
  };
  return (
    <>
      <OutlinedButton
        danger
        label={pickLocalized("Annuler l'urgence", 'Cancel the emergency')}
        busy={isBusy}
        disabled={!isPressable}
        onPress={() => run(cancel)}
      />
      {failure !== null && <ErrorBanner message={text(failureSentence(failure))} />}
    </>
  );
}
