import { useQueries } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineVaccines from '~icons/ic/outline-vaccines';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import IcRoundPriorityHigh from '~icons/ic/round-priority-high';
import type { MonitoringPlanRow } from '../../../contract/measurements/plans';
import type { MeasurementAlertRow } from '../../../contract/measurements/readings';
import type { MedicationDoseRow, MedicationPlanRow } from '../../../contract/pharmacy/my_medicines';
import type { VaccinationDoseRow } from '../../../contract/record/vaccinations';
import { locationAbout } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { putFirst } from '../../core/state/put_first';
import { sharedWork } from '../../core/state/shared_work';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import type { Tone } from '../../core/text/tone';
import { useFormat } from '../../core/text/use_format';
import { TextButton } from '../../core/ui/buttons/text_button';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { keptPlansProvider } from '../measurements/monitoring/my_plans';
import { useStandingAlertsOf } from '../measurements/monitoring/open_danger';
import { measurementTypeLabel, takenReading } from '../measurements/readings/measurement_types';
import { doseGroups } from '../pharmacy/medicines/dose_groups';
import { medicinesOverviewProvider } from '../pharmacy/medicines/my_medicines';
import { doseTitle, shownVaccinationPlanProvider } from '../record/vaccinations/vaccination_plan';
import { openVaccinationRecord } from './child_tiles';

interface Person {
  id: string;
  /** Null for whoever looks at it. */
  name: string | null;
}

interface Due {
  icon: ReactNode;
  tone: Tone;
  /** It stands above what waits for anybody else. */
  isDanger?: boolean;
  what: string;
  details: readonly string[];
  open: () => unknown;
}

interface DueNowProps {
  people: readonly Person[];
  /** It is the page of the one whom it is about, which has her name and her alerts already. */
  isTheirPage?: boolean;
}

/**
 * What waits to be done, for each by name: whoever cares for several gives nobody the medicine of another. It takes no
 * room where there is nothing.
 */
export function DueNow({ people, isTheirPage = false }: DueNowProps) {
  const pickLocalized = usePickLocalized();
  const dueFor = useDueFor();
  const alerts = useStandingAlertsOf(people.map(({ id }) => id));
  // The other parent may just have given it.
  const medicines = useQueries({
    queries: people.map(({ id }) => ({ ...medicinesOverviewProvider(id), ...sharedWork })),
  });
  const plans = useQueries({ queries: people.map(({ id }) => keptPlansProvider(id)) });

  const children = people.filter(({ name }) => name != null);
  const vaccinations = useQueries({
    queries: children.map(({ id }) => shownVaccinationPlanProvider(id, false)),
  });

  const reads = [...alerts.reads, ...medicines, ...plans, ...vaccinations];
  const isPending = reads.some((read) => read.isPending) || alerts.isLoading;
  // What is still coming for the first time is no failure yet.
  const missing = reads.filter(
    ({ data, isFetched, isFetching }) => data === undefined && (isFetched || !isFetching),
  );
  const due = people.flatMap((person, index) =>
    dueFor(person, {
      alerts: isTheirPage ? [] : alerts.standing[index],
      medicines: medicines[index]?.data,
      plans: plans[index]?.data?.data,
      vaccinations: vaccinations[children.indexOf(person)]?.data?.data.doses,
    }).map((each) => ({ ...each, person })),
  );
  const inOrder = putFirst(due, ({ isDanger }) => isDanger === true);
  return (
    <KeptRoom
      of={{ data: isPending ? undefined : due, isPending }}
      name={isTheirPage ? 'child_due' : 'family_due'}
      usualHeight={isTheirPage ? 0 : 180}
    >
      {due.length + missing.length > 0 && (
        <section>
          <SectionTitle title={pickLocalized('À faire maintenant', 'To do now')} />
          <Card>
            {inOrder.map(({ icon, tone, what, details, open, person: { id, name } }) => (
              <ListRow
                key={`${id} ${what}`}
                leading={icon}
                tone={tone}
                title={isTheirPage ? what : (name ?? pickLocalized('Pour vous', 'For you'))}
                subtitle={[...(isTheirPage ? [] : [what]), ...details].join(' • ')}
                trailing={<IcRoundChevronRight aria-hidden="true" />}
                onPress={open}
              />
            ))}
            {missing.length > 0 && (
              <ListRow
                leading={<IcRoundCloudOff />}
                title={pickLocalized(
                  "Tout n'a pas pu être chargé : il y a peut-être autre chose à faire.",
                  'Not everything could be loaded: there may be more to do.',
                )}
                action={
                  <TextButton
                    label={pickLocalized('Réessayer', 'Try again')}
                    busy={missing.some(({ isFetching }) => isFetching)}
                    onPress={() => missing.forEach(({ refetch }) => void refetch())}
                  />
                }
              />
            )}
          </Card>
        </section>
      )}
    </KeptRoom>
  );
}

interface Answers {
  alerts?: readonly MeasurementAlertRow[];
  medicines?: { plans: readonly MedicationPlanRow[]; doses: readonly MedicationDoseRow[] };
  plans?: readonly MonitoringPlanRow[];
  vaccinations?: readonly VaccinationDoseRow[];
}

const isLate = ({ status }: VaccinationDoseRow): boolean => status === 'OVERDUE';

/** Of a child whose card nobody has copied yet nearly all are late: the schedule names them. */
const mostNamed = 2;

function vaccinationsDue(pickLocalized: PickLocalized, doses: readonly VaccinationDoseRow[]): string[] {
  const due = putFirst(
    doses.filter((dose) => dose.status === 'DUE' || isLate(dose)),
    isLate,
  );
  const late = pickLocalized(' (en retard)', ' (overdue)');
  const named = due
    .slice(0, mostNamed)
    .map((dose) => doseTitle(pickLocalized, dose) + (isLate(dose) ? late : ''));
  const left = due.length - named.length;
  return left > 0 ? [...named, pickLocalized(`${left} de plus`, `${left} more`)] : named;
}

/** What the answers about one person ask for, the gravest first. */
function useDueFor() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    { id, name }: Person,
    { alerts = [], medicines, plans = [], vaccinations = [] }: Answers,
  ): Due[] => {
    const about = (path: '/medications' | '/measurements') => () =>
      push(name == null ? path : locationAbout(path, id, name));
    const nameOf = ({ plan_id }: MedicationDoseRow) =>
      medicines?.plans.find((plan) => plan.id === plan_id)?.medication_name ?? '';
    const doses = medicines
      ? (doseGroups(medicines.doses, medicines.plans).find((group) => group.name === 'now')?.doses ?? [])
      : [];
    const readings = plans
      .flatMap(({ items }) => items ?? [])
      .filter(({ per_day, per_week, done }) => (done ?? 0) < (per_day ?? per_week ?? 0))
      .map(({ type }) => measurementTypeLabel(pickLocalized, type));
    const due: Due[] = [
      {
        icon: <IcRoundPriorityHigh />,
        tone: 'red',
        isDanger: true,
        what: pickLocalized('Mesures préoccupantes', 'Concerning readings'),
        details: alerts.map(
          (alert) => `${measurementTypeLabel(pickLocalized, alert.type)} ${takenReading(alert)}`,
        ),
        open: () => push(name == null ? '/measurements' : `/family/${id}`),
      },
      {
        icon: <IcRoundMedication />,
        tone: 'orange',
        what:
          name == null
            ? pickLocalized('Traitement à prendre', 'Treatment to take')
            : pickLocalized('Traitement à donner', 'Treatment to give'),
        details: doses.map((dose) => `${format.time(dose.scheduled_at)} ${nameOf(dose)}`).reverse(),
        open: about('/medications'),
      },
      {
        icon: <IcRoundMonitorHeart />,
        tone: 'blue',
        what: pickLocalized('Mesures à prendre', 'Readings to take'),
        details: [...new Set(readings)],
        open: about('/measurements'),
      },
      {
        icon: <IcOutlineVaccines />,
        tone: vaccinations.some(isLate) ? 'red' : 'purple',
        what: pickLocalized('Vaccins à faire', 'Vaccinations due'),
        details: vaccinationsDue(pickLocalized, vaccinations),
        open: () => openVaccinationRecord(id, name ?? ''),
      },
    ];
    return due.filter(({ details }) => details.length > 0);
  };
}
