import { useQuery } from '@tanstack/react-query';
import IcOutlineAssignment from '~icons/ic/outline-assignment';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { MonitoringPlanRow, PlanProgress } from '../../../../contract/measurements/plans';
import { useActivePatientId } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { countedInEnglish } from '../../../core/text/counted';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { useMeasurementPages } from '../measurement_pages';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import {
  formatMeasurementNumber,
  measurementTypeColor,
  measurementTypeLabel,
} from '../readings/measurement_types';
import { keptPlansProvider, monitoringPlanStatusProvider } from './my_plans';

/** "1 / 2 aujourd'hui", "0 / 3 sur 7 jours" */
function progressText(pickLocalized: PickLocalized, { per_day, per_week, done }: PlanProgress): string {
  const number = (value: number | null) => (value == null ? '' : formatMeasurementNumber(value));
  const span =
    typeof per_day === 'number'
      ? pickLocalized("aujourd'hui", 'today')
      : pickLocalized('sur 7 jours', 'over 7 days');
  return `${number(done)} / ${number(per_day ?? per_week)} ${span}`;
}

const frequencyText = (pickLocalized: PickLocalized, { per_day, per_week }: PlanProgress): string =>
  typeof per_day === 'number'
    ? pickLocalized(`${per_day} fois par jour`, `${countedInEnglish(per_day, 'time')} a day`)
    : pickLocalized(`${per_week} fois par semaine`, `${countedInEnglish(per_week ?? 0, 'time')} a week`);

interface MonitoringPlansProps {
  plans: readonly MonitoringPlanRow[];
  /** What was done when the phone's copy was made says nothing of today. */
  isCopy?: boolean;
  /** What a tap on a type opens. */
  onOpen?: (type: string) => void;
}

function MonitoringPlans({ plans, isCopy = false, onOpen }: MonitoringPlansProps) {
  const pickLocalized = usePickLocalized();
  const text = isCopy ? frequencyText : progressText;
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
          tone={measurementTypeColor(item.type)}
          title={measurementTypeLabel(pickLocalized, item.type)}
          subtitle={text(pickLocalized, item)}
          trailing={onOpen && <IcRoundChevronRight aria-hidden="true" />}
          onPress={onOpen && (() => onOpen(item.type))}
        />
      ))}
    </SectionCard>
  ));
}

/** What the patient's professionals want her to measure. It takes no room when there is nothing of the kind. */
export function MyMonitoringPlans() {
  const pages = useMeasurementPages();
  const { data } = useQuery(keptPlansProvider(useActivePatientId()));
  return (
    data && (
      <MonitoringPlans
        plans={data.data}
        isCopy={data.savedAt != null}
        onOpen={(type) => void push(pages.add(type))}
      />
    )
  );
}

interface PatientMonitoringPlansProps extends Pick<MonitoringPlansProps, 'onOpen'> {
  patientId: string;
}

/** The same for a professional: what she or a colleague has asked for, and how much of it is done. */
export function PatientMonitoringPlans({ patientId, onOpen }: PatientMonitoringPlansProps) {
  const pickLocalized = usePickLocalized();
  const plans = useQuery(monitoringPlanStatusProvider(patientId));
  return (
    <AsyncContent name={pickLocalized('Plan de surveillance', 'Monitoring plan')} of={plans}>
      {(rows) => <MonitoringPlans plans={rows} onOpen={onOpen} />}
    </AsyncContent>
  );
}
