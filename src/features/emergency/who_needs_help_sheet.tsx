import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../core/ui/lists/list_row';
import { AlertTitle } from './earlier_alert';
import type { EmergencyAlert } from './emergency_alert';

/**
 * Only she knows whether another press is about somebody for whom an alert waits already. Answers that alert, or null
 * for another person.
 */
export const askWhoNeedsHelp = (waiting: readonly EmergencyAlert[]) =>
  pushView<EmergencyAlert | null>(<WhoNeedsHelpSheet waiting={waiting} />, 'sheet');

function WhoNeedsHelpSheet({ waiting }: { waiting: readonly EmergencyAlert[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={pickLocalized('Pour qui est cette alerte ?', 'Who is this alert for?')}>
      <ListRow
        title={pickLocalized('Une autre personne', 'Another person')}
        onPress={() => page.close(null)}
      />
      {waiting.map((alert) => (
        <ListRow
          key={alert.clientEventId}
          title={pickLocalized('La même personne', 'The same person')}
          subtitle={<AlertTitle {...alert} />}
          onPress={() => page.close(alert)}
        />
      ))}
    </DialogFrame>
  );
}
