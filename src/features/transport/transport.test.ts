import { expect, test } from 'vitest';
import type { TransportStatus, TransportVehicle, VehicleStatus } from '../../../contract/transport';
import { readAnswers } from '../../core/form/answers';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { offeredVehicles, presentCrew } from './assign_dialog';
import { offeredActions } from './mission_detail';
import { recordOf, recordQuestions } from './prehospital_record';
import { mergeServices } from './transport_request_form';
import { readEquipment } from './vehicle_dialog';

test('a mission goes on one step at a time, and only by those who run it', () => {
  const offered = (status: string, who: 'crew' | 'service' | 'requester') => {
    const mission = { status: status as TransportStatus, in_crew: who === 'crew' };
    const { mayAct, mayAssign, next } = offeredActions(mission, who === 'service');
    return [mayAct && 'act', mayAssign && 'assign', next].filter(Boolean).join(' ');
  };
  const cases: [status: string, service: string, crew: string][] = [
    ['REQUESTED', 'act assign', 'act'],
    ['AWAITING_REGULATION', 'act assign', 'act'],
    ['ASSIGNED', 'act assign EN_ROUTE', 'act EN_ROUTE'],
    ['EN_ROUTE', 'act ON_SCENE', 'act ON_SCENE'],
    ['IN_TRANSPORT', 'act HANDED_OVER', 'act HANDED_OVER'],
    ['HANDED_OVER', 'act COMPLETED', 'act COMPLETED'],
    ['COMPLETED', '', ''],
    ['CANCELLED', '', ''],
    ['ON_HOLD', 'act', 'act'],
  ];
  for (const [status, service, crew] of cases) {
    expect([status, offered(status, 'service'), offered(status, 'crew')]).toEqual([status, service, crew]);
    expect(offered(status, 'requester')).toBe('');
  }
});

test('a record holds the numbers that can be seen, and is not sent with one that nobody can read', () => {
  const typed = { temperature: '37,5', bp_systolic: ' 120 ', glucose: '', note: ' Calme ' };
  const record = (kind: string) => recordOf('m', readAnswers(recordQuestions, { kind, ...typed }));
  expect(record('VITALS')).toEqual({
    p_mission: 'm',
    p_kind: 'VITALS',
    p_note: 'Calme',
    p_values: { temperature: 37.5, bp_systolic: 120 },
  });
  expect(record('CARE').p_values).toEqual({});

  const form = createFormMap({ kind: 'INITIAL', spo2: '9o' });
  expect(checkForm(form, recordQuestions)).toBe(false);
  expect(Object.keys(form.state.getState().problems)).toEqual(['spo2']);
  form.change({ kind: 'INCIDENT' });
  expect(checkForm(form, recordQuestions)).toBe(true);
});

test('services are listed once, vehicles are offered while they can go, and equipment is read piece by piece', () => {
  const row = (id: string, name: string) => ({ id, name });
  expect(mergeServices([row('b', 'Own name')], [row('a', 'A'), row('b', 'B')])).toEqual([
    row('b', 'B'),
    row('a', 'A'),
  ]);
  const vehicle = (id: string, status: VehicleStatus): TransportVehicle => ({
    id,
    status,
    plate: id,
    label: null,
    level: 'BASIC',
    equipment: null,
  });
  const vehicles = [vehicle('1', 'ON_MISSION'), vehicle('2', 'AVAILABLE'), vehicle('3', 'ON_MISSION')];
  expect(offeredVehicles({ vehicles }, '3').map(({ id }) => id)).toEqual(['2', '3']);
  const crewCandidates = [
    { id: 'a', name: 'Josué' },
    { id: 'b', name: 'Alain' },
  ];
  expect(presentCrew({ crewCandidates }, { crew: [{ name: 'Alain' }, { name: 'Gone' }] })).toEqual(['b']);
  expect(presentCrew({ crewCandidates }, { crew: null })).toEqual([]);
  expect(readEquipment(' Oxygène ;; Brancard;')).toEqual(['Oxygène', 'Brancard']);
});
