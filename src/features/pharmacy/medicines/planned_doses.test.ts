import { expect, test } from 'vitest';
import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { formatTimeText } from '../../../core/text/dates';
import { inOwnCalendar, plannedDoses } from './planned_doses';

const plan = (id: string, rest: Partial<MedicationPlanRow>) =>
  ({
    id,
    patient_id: 'p',
    start_date: null,
    end_date: null,
    reminder_times: null,
    ...rest,
  }) as MedicationPlanRow;

test('of a day only the hours of treatments that go on then are planned, the latest first', () => {
  const plans = [
    plan('over', { end_date: '2027-01-04', reminder_times: ['08:00:00'] }),
    plan('last day', {
      start_date: '2027-01-01',
      end_date: '2027-01-05',
      reminder_times: ['08:00:00', '20:00'],
    }),
    plan('later', { start_date: '2027-01-06', reminder_times: ['08:00:00'] }),
    plan('endless', { reminder_times: ['12:30:00'] }),
    plan('when needed', {}),
  ];
  const doses = plannedDoses(plans, '2027-01-05');
  expect(doses.map(({ plan_id, scheduled_at }) => [plan_id, formatTimeText('fr', scheduled_at)])).toEqual([
    ['last day', '20:00'],
    ['endless', '12:30'],
    ['last day', '08:00'],
  ]);
});

test('a phone whose clock is days off still tells what is to be taken', () => {
  const endless = plan('endless', { start_date: '2027-01-01', reminder_times: ['12:30:00'] });
  expect(plannedDoses([endless], '2015-01-01')).toEqual([]);
  expect(plannedDoses([endless], '2015-01-01', '2027-01-05')).toHaveLength(1);

  const dose = {
    id: 'd',
    plan_id: 'p',
    patient_id: 'p',
    scheduled_at: '2027-01-05T07:00:00.000Z',
    status: '',
  };
  const anHour = 3_600_000;
  const shownBy = (behind: number) => inOwnCalendar([dose], behind)[0]?.scheduled_at.slice(0, 13);
  expect([0, anHour, 27 * anHour, -24 * anHour].map(shownBy)).toEqual([
    '2027-01-05T07',
    '2027-01-05T07',
    '2027-01-04T07',
    '2027-01-06T07',
  ]);
});
