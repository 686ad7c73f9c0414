import { useQuery } from '@tanstack/react-query';
import IcOutlineCheckCircle from '~icons/ic/outline-check-circle';
import { useRepresentedNames } from '../../core/account/represented_names';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { privacyHistoryProvider } from './privacy';
import { logPromise, privacyActionLabel } from './privacy_words';

/** What was decided about a record; without a patient, the signed-in person's own. */
export function PrivacyHistoryPage({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const names = useRepresentedNames(patientId != null);
  const history = useQuery(privacyHistoryProvider(patientId));
  return (
    <SimplePage
      title={pickLocalized('Historique de mes décisions', 'History of my decisions')}
      subtitle={names.get(patientId ?? '')}
    >
      <p>{pickLocalized(...logPromise)}</p>
      <AsyncContent
        of={history}
        isEmpty={(decisions) => decisions.length === 0}
        empty={pickLocalized('Rien pour le moment.', 'Nothing for now.')}
      >
        {(decisions) => (
          <Card>
            {decisions.map(({ action, is_me, who, at }, index) => (
              <ListRow
                key={index}
                leading={<IcOutlineCheckCircle />}
                title={privacyActionLabel(pickLocalized, action)}
                subtitle={`${is_me ? pickLocalized('Vous', 'You') : who} · ${format.dateTime(at)}`}
              />
            ))}
          </Card>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
