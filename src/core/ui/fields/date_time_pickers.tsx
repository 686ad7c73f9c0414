import { type ReactNode, useState } from 'react';
import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { localNow, localTime, realTime } from '../../state/server_clock';
import { formatIsoDate, parseDateText } from '../../text/dates';
import { usePickLocalized } from '../../text/language';
import { PrimaryButton } from '../buttons/primary_button';
import { TextButton } from '../buttons/text_button';
import { DialogFrame } from '../dialogs/dialog_frame';
import { DateField } from './date_field';
import { type DayRange, daysAround, keepDayInRange } from './date_range';
import { TimeField } from './time_field';

/** Asks for a day and a time, around today unless a range is given; resolves with nothing when the person cancels. */
export const pickDateTime = (
  initial = localNow(),
  range: Required<DayRange> = daysAround(localNow()),
): Promise<Date | undefined> => pushView<Date>(<DateTimeDialog initial={initial} range={range} />, 'dialog');

/** Asks when something has happened, by the clocks around her, also where this phone is in another zone. */
export async function pickInstant(initial: Date): Promise<Date | undefined> {
  const picked = await pickDateTime(localTime(initial));
  return picked && realTime(picked);
}

/** Asks for a time of day, "22:30". */
export const pickTimeOfDay = (initial: string, heading?: string): Promise<string | undefined> =>
  pushView<string>(<TimeOfDayDialog initial={initial} heading={heading} />, 'dialog');

/** Asks for the first and the last day of a period; resolves with nothing when the person cancels. */
export const pickDateRange = (
  initial: Required<DayRange>,
  range: Required<DayRange>,
): Promise<Required<DayRange> | undefined> =>
  pushView<Required<DayRange>>(<DateRangeDialog initial={initial} range={range} />, 'dialog');

function DateRangeDialog({ initial, range }: { initial: Required<DayRange>; range: Required<DayRange> }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [first, setFirst] = useState(() => keepDayInRange(initial.first, range));
  const [last, setLast] = useState(() => keepDayInRange(initial.last, range));
  const isInRange = (day: string) => day !== '' && keepDayInRange(day, range) === day;
  const isReversed = isInRange(first) && isInRange(last) && last < first;
  const isComplete = isInRange(first) && isInRange(last) && !isReversed;
  return (
    <PickerFrame
      title={pickLocalized('Choisir une période', 'Choose a period')}
      onPick={isComplete ? () => page.close({ first, last }) : undefined}
    >
      <DateField
        label={pickLocalized('Premier jour', 'First day')}
        min={range.first}
        max={range.last}
        defaultValue={first}
        onChange={setFirst}
      />
      <DateField
        label={pickLocalized('Dernier jour', 'Last day')}
        min={range.first}
        max={range.last}
        defaultValue={last}
        onChange={setLast}
        error={
          isReversed
            ? pickLocalized('Le dernier jour est avant le premier.', 'The last day is before the first one.')
            : null
        }
      />
    </PickerFrame>
  );
}

function DateTimeDialog({ initial, range }: { initial: Date; range: Required<DayRange> }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [day, setDay] = useState(() => keepDayInRange(formatIsoDate(initial), range));
  const [time, setTime] = useState(() => initial.toTimeString().slice(0, 5));
  const isInRange = day !== '' && keepDayInRange(day, range) === day;
  const picked = isInRange && time !== '' ? parseDateText(`${day}T${time}`) : null;
  return (
    <PickerFrame
      title={pickLocalized('Date et heure', 'Date and time')}
      onPick={picked ? () => page.close(picked) : undefined}
    >
      <DateField label="Date" min={range.first} max={range.last} defaultValue={day} onChange={setDay} />
      <TimeField label={pickLocalized('Heure', 'Time')} value={time} onChange={setTime} />
    </PickerFrame>
  );
}

function TimeOfDayDialog({ initial, heading }: { initial: string; heading?: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [time, setTime] = useState(initial);
  return (
    <PickerFrame
      title={heading ?? pickLocalized("Choisir l'heure", 'Choose the time')}
      onPick={time === '' ? undefined : () => page.close(time)}
    >
      <TimeField label={pickLocalized('Heure', 'Time')} value={time} onChange={setTime} />
    </PickerFrame>
  );
}

function PickerFrame({
  title,
  onPick,
  children,
}: {
  title: string;
  onPick?: () => void;
  children: ReactNode;
}) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={title}
      actions={
        <>
          <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={() => page.close()} />
          <PrimaryButton label="OK" onPress={onPick} />
        </>
      }
    >
      {children}
    </DialogFrame>
  );
}
