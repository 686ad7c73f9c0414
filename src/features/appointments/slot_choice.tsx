import { useQuery } from '@tanstack/react-query';
import { Fragment, useState } from 'react';
import IcOutlineEventBusy from '~icons/ic/outline-event-busy';
import type { ConsultationMode, ConsultationPeriodRow } from '../../../contract/appointments';
import type { DirectoryRow } from '../../../contract/care_team';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { weekdays } from '../../core/text/weekdays';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SegmentedChoice } from '../../core/ui/fields/segmented_choice';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { consultationModeLabel } from '../teleconsultation/consultation_modes';
import { zoneAtPractice } from './appointments';
import { FreeDaysCalendar } from './free_days_calendar';
import {
  availableDaysProvider,
  availableSlotsProvider,
  offeredModes,
  practitionerWeekProvider,
  slotsByDay,
  usualMode,
} from './free_slots';
import styles from './slot_choice.module.css';
import type { ChosenSlot } from './slot_request_dialog';

interface SlotChoiceProps {
  doctor: DirectoryRow;
  onChoose: (slot: ChosenSlot) => void;
}

/** When a doctor consults, and which of her slots are still free. */
export function SlotChoice({ doctor, onChoose }: SlotChoiceProps) {
  const pickLocalized = usePickLocalized();
  const [wantedMode, setWantedMode] = useState<ConsultationMode | null>(null);
  const week = useQuery(practitionerWeekProvider(doctor.user_id));
  return (
    <AsyncContent of={week}>
      {(periods) => {
        if (periods.length === 0) {
          return (
            <InfoNote icon={<IcOutlineEventBusy />} tone="orange">
              {pickLocalized(
                "Ce médecin n'a pas encore publié ses jours de consultation.",
                'This doctor has not published consultation days yet.',
              )}
            </InfoNote>
          );
        }
        const modes = offeredModes(periods);
        const mode = wantedMode && modes.includes(wantedMode) ? wantedMode : usualMode(periods);
        return (
          <>
            <ConsultationWeek periods={periods} />
            <SegmentedChoice
              label={pickLocalized('Mode de consultation', 'Consultation mode')}
              options={modes.map((value) => ({ value, label: consultationModeLabel(pickLocalized, value) }))}
              value={mode}
              onChange={setWantedMode}
            />
            <FreeSlots
              key={mode}
              doctorId={doctor.user_id}
              mode={mode}
              onChoose={(startsAt) =>
                onChoose({ doctorId: doctor.user_id, doctorName: doctor.name, startsAt, mode })
              }
            />
          </>
        );
      }}
    </AsyncContent>
  );
}

function ConsultationWeek({ periods }: { periods: readonly ConsultationPeriodRow[] }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  return (
    <section>
      <SectionTitle title={pickLocalized('Jours de consultation', 'Consultation days')} />
      <ul className={styles.week}>
        {periods.map(({ weekday, start, end, facility }, index) => (
          <li key={index}>
            {[`${text(weekdays[Math.min(Math.max(weekday, 1), 7) - 1] ?? '')} ${start}–${end}`, facility]
              .filter(Boolean)
              .join(' · ')}
          </li>
        ))}
      </ul>
      <p className={styles.note}>
        {pickLocalized('Heures du lieu où le médecin consulte.', 'Local times where the doctor consults.')}
      </p>
    </section>
  );
}

interface FreeSlotsProps {
  doctorId: string;
  mode: ConsultationMode;
  onChoose: (startsAt: Date) => void;
}

function FreeSlots({ doctorId, mode, onChoose }: FreeSlotsProps) {
  const [day, setDay] = useState<string | null>(null);
  const days = useQuery(availableDaysProvider(doctorId, mode));
  return (
    <>
      <AsyncContent of={days}>
        {(free) => <FreeDaysCalendar free={free} chosen={day} onChoose={setDay} />}
      </AsyncContent>
      {day && <DaySlots key={day} doctorId={doctorId} mode={mode} day={day} onChoose={onChoose} />}
    </>
  );
}

function DaySlots({ doctorId, mode, day, onChoose }: FreeSlotsProps & { day: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const slots = useQuery(availableSlotsProvider(doctorId, day, mode));
  const titleOf = (shown: string) => format.dayTitle(shown) + zoneAtPractice(format, mode, new Date(shown));
  const [first = [day]] = slotsByDay(slots.data ?? []);
  return (
    <section>
      <SectionTitle title={titleOf(first[0])} />
      <AsyncContent
        of={slots}
        isEmpty={(starts) => starts.length === 0}
        empty={pickLocalized('Aucun créneau libre ce jour-là.', 'No free slot that day.')}
      >
        {(starts) =>
          slotsByDay(starts).map(([own, ofDay], index) => (
            <Fragment key={own}>
              {index > 0 && <SectionTitle title={titleOf(own)} />}
              <div ref={index === 0 ? bringIntoSight : undefined} className={styles.slots}>
                {ofDay.map((startsAt) => (
                  <OutlinedButton
                    key={startsAt.getTime()}
                    label={format.time(startsAt)}
                    onPress={() => onChoose(startsAt)}
                  />
                ))}
              </div>
            </Fragment>
          ))
        }
      </AsyncContent>
    </section>
  );
}

/** The slots come below the calendar, where a small phone doesn't show them. */
const bringIntoSight = (slots: HTMLElement | null) =>
  slots?.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
