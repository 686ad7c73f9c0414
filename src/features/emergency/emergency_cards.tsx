import type { WorklistItem } from '../../core/account/professional_worklist';
import { usePage } from '../../core/navigation/page_context';
import { isPageOpen } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { Card } from '../../core/ui/lists/card';
import styles from './emergency_cards.module.css';
import { handOverEmergency } from './hand_over_dialog';
import { useResponderAction } from './use_responder_action';
import { WorkspaceActions } from './workspace_actions';

/** An emergency that nobody has taken yet. Who it is about isn't told. */
export function OfferedEmergency({ item: { itemId, detail } }: { item: WorklistItem }) {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  const { starts } = useResponderAction();
  const { category, distance_km } = detail;
  const distance = String(distance_km ?? '—');

  const accept = async () => {
    const isFirst = await WorkspaceActions.acceptEmergency(itemId);
    if (!isPageOpen(page)) return;
    showMessageSnack(
      isFirst
        ? pickLocalized('Vous êtes le premier répondant.', 'You are the first responder.')
        : pickLocalized(
            'Déjà prise en charge par un autre répondant. Merci.',
            'Already taken by another responder. Thank you.',
          ),
    );
  };
  return (
    <Card alarming>
      <p className={styles.title}>
        {pickLocalized(`Urgence ${category} à ${distance} km`, `${category} emergency ${distance} km away`)}
      </p>
      <PrimaryButton
        label={pickLocalized('Je prends en charge', 'I take it')}
        {...starts('accept', accept)}
      />
      <OutlinedButton
        label={pickLocalized('Je ne peux pas', 'I cannot')}
        {...starts('decline', () => WorkspaceActions.declineEmergency(itemId))}
      />
    </Card>
  );
}

/** One that she has taken, with the next steps. */
export function TakenEmergency({ item: { itemId, patientLabel, detail } }: { item: WorklistItem }) {
  const pickLocalized = usePickLocalized();
  const { starts, running } = useResponderAction();
  const { status } = detail;
  const report = (next: 'EN_ROUTE' | 'ON_SITE' | 'CLOSED', note?: string) =>
    starts(next, () => WorkspaceActions.updateEmergencyStatus(itemId, next, note));
  return (
    <Card>
      <p className={styles.title}>
        {patientLabel ?? pickLocalized('Patient non identifié', 'Unidentified patient')} · {String(status)}
      </p>
      {status === 'ACCEPTED' && (
        <OutlinedButton label={pickLocalized('En route', 'On the way')} {...report('EN_ROUTE')} />
      )}
      {status !== 'ON_SITE' && (
        <OutlinedButton label={pickLocalized('Sur place', 'On site')} {...report('ON_SITE')} />
      )}
      {status === 'ON_SITE' && (
        <OutlinedButton
          label={pickLocalized('Remettre à une structure', 'Hand over to a facility')}
          disabled={running !== null}
          onPress={() => handOverEmergency(itemId)}
        />
      )}
      <PrimaryButton
        label={pickLocalized('Clôturer', 'Close')}
        {...report('CLOSED', pickLocalized('Urgence terminée.', 'Emergency closed.'))}
      />
    </Card>
  );
}
