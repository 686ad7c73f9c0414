import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { IndicatorItemRow, IndicatorRow } from '../../../contract/activity_reports';
import { patientLocation } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { parseDateText } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { indicatorDetailsProvider } from './activity_report';
import type { ReportDays } from './report_period';
import { indicatorLabel } from './report_texts';

/** What a figure has counted, each leading to the consultation or the patient. */
export function IndicatorDetailsSheet({ indicator, days }: { indicator: IndicatorRow; days: ReportDays }) {
  const pickLocalized = usePickLocalized();
  const details = useQuery(indicatorDetailsProvider(indicator.code, days));
  return (
    <DialogFrame title={indicatorLabel(pickLocalized, indicator)} isTall>
      <p>{indicator.definition}</p>
      <AsyncContent of={details}>
        {({ available, items }) => {
          if (available !== true) {
            return (
              <EmptyNote>
                {pickLocalized(
                  'Pas de liste détaillée pour cet indicateur : le total vient de la définition ci-dessus.',
                  'No detailed list for this indicator: the total above comes from the definition.',
                )}
              </EmptyNote>
            );
          }
          if (!items?.length) {
            return <EmptyNote>{pickLocalized('Rien à afficher.', 'Nothing to show.')}</EmptyNote>;
          }
          return (
            <Card>
              {items.map((item, index) => (
                <Item key={index} item={item} />
              ))}
            </Card>
          );
        }}
      </AsyncContent>
    </DialogFrame>
  );
}

function Item({ item: { label, at, detail, patient_id, appointment_id } }: { item: IndicatorItemRow }) {
  const format = useFormat();
  // The label may be a task's; the patient's page finds her name by itself.
  const location =
    (appointment_id && (`/teleconsult/${appointment_id}` as const)) ||
    (patient_id && patientLocation(patient_id, ''));
  return (
    <ListRow
      title={label}
      subtitle={[parseDateText(at) && format.dateTime(at), detail].filter(Boolean).join(' • ')}
      trailing={location && <IcRoundChevronRight />}
      onPress={location ? () => void push(location) : undefined}
    />
  );
}
