import { useQuery } from '@tanstack/react-query';
import IcOutlineAssignment from '~icons/ic/outline-assignment';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { PlanProgress } from '../../../../contract/measurements/plans';
import { useActivePatientId } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { useMeasurementPages } from '../measurement_pages';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import {
  formatMeasurementNumber,
  measurementTypeLabel,
  measurementTypeTone,
} from '../readings/measurement_types';
import { monitoringPlanStatusProvider } from './my_plans';

/** "1 / 2 aujourd'hui", "0 / 3 sur 7 jours" */
export function progressText(
  pickLocalized: PickLocalized,
  { per_day, per_week, done }: PlanProgress,
): string {
  const number = (value: number | null) => (value === null ? '' : formatMeasurementNumber(value));
  const span =
    typeof per_day === 'number'
      ? pickLocalized("aujourd'hui", 'today')
      : pickLocalized('sur 7 jours', 'over 7 days');
  return `${number(done)} / ${number(per_day ?? per_week)} ${span}`;
}

/** What the patient's professionals want her to measure. It takes no room when there is nothing of the kind. */
export function MonitoringPlanStatusCard() {
  const pickLocalized = usePickLocalized();
  const pages = useMeasurementPages();
  const { data: plans = [] } = useQuery(monitoringPlanStatusProvider(useActivePatientId()));
  return plans.map(({ id, title, author, instructions, items }) => (
    <SectionCard
      key={id}
      icon={<IcOutlineAssignment />}
      title={`${pickLocalized('Plan de surveillance', 'Monitoring plan')} · ${title ?? ''}`}
      description={author ? `${pickLocalized('Défini par', 'Set by')} ${author}` : undefined}
    >
      {instructions && <p>{instructions}</p>}
      {items?.map((item) => (
        <ListRow
          key={item.type}
          leading={measurementTypeIcon(item.type)}
          tone={measurementTypeTone(item.type)}
          title={measurementTypeLabel(pickLocalized, item.type)}
          subtitle={progressText(pickLocalized, item)}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => void push(pages.add(item.type))}
        />
      ))}
    </SectionCard>
  ));
}
