import { useState } from 'react';
import type { ConsultationMode } from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import { formatIsoDate, parseDateText } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { DateField } from '../../core/ui/fields/date_field';
import { keepDayInRange } from '../../core/ui/fields/date_range';
import { SelectField } from '../../core/ui/fields/select_field';
import { TextField } from '../../core/ui/fields/text_field';
import { TimeField } from '../../core/ui/fields/time_field';
import { explainAppointmentChange, useAppointmentChange } from './appointment_changes';
import { type Appointment, consultationModeLabel } from './appointments';
import { consultationModes } from './free_slots';

const furthest = 90;

const daysAfter = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** Suggests another day, time and mode to the patient, who then accepts or declines. */
export function NewTimeDialog({ appointment }: { appointment: Appointment }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { change } = useAppointmentChange();
  const { id, startsAt } = appointment;
  const [range] = useState(() => {
    const now = new Date();
    return { first: formatIsoDate(now), last: formatIsoDate(daysAfter(now, furthest)) };
  });
  const [day, setDay] = useState(() => {
    const now = new Date();
    return keepDayInRange(formatIsoDate(startsAt > now ? startsAt : daysAfter(now, 1)), range);
  });
  const [time, setTime] = useState(() => format.time(startsAt));
  const [mode, setMode] = useState(appointment.mode as ConsultationMode);
  const [reason, setReason] = useState('');

  const isInRange = day !== '' && keepDayInRange(day, range) === day;
  const newStart = isInRange && time !== '' ? parseDateText(`${day}T${time}`) : null;
  const isPast = newStart !== null && newStart.getTime() <= Date.now();
  return (
    <SavingDialog
      title={pickLocalized('Proposer une autre date', 'Suggest another date')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      disabled={!newStart || isPast || reason.trim() === ''}
      explain={explainAppointmentChange}
      save={async () => {
        if (!newStart) return;
        await change(() =>
          callAppRpc('propose_appointment_change', {
            p_appt: id,
            p_new_start: newStart.toISOString(),
            p_mode: mode,
            p_reason: reason.trim(),
          }),
        );
      }}
    >
      <DateField label="Date" min={range.first} max={range.last} defaultValue={day} onChange={setDay} />
      <TimeField
        label={pickLocalized('Heure', 'Time')}
        value={time}
        onChange={setTime}
        error={isPast ? pickLocalized('Cette heure est déjà passée.', 'This time has already passed.') : null}
      />
      <SelectField
        label={pickLocalized('Mode de consultation', 'Consultation mode')}
        options={consultationModes.map((value) => ({
          value,
          label: consultationModeLabel(pickLocalized, value),
        }))}
        value={mode}
        onChange={setMode}
      />
      <TextField
        label={pickLocalized('Motif pour le patient', 'Reason for the patient')}
        required
        value={reason}
        onChange={setReason}
      />
    </SavingDialog>
  );
}
