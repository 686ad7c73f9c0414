import { expect, test } from 'vitest';
import { aboutNamedPatient, representedPatientProvider, selectActingFor } from './active_patient';

const [esther, nathan] = [
  { id: '1', label: 'Esther' },
  { id: '2', label: 'Nathan' },
] as const;
const whom = () => representedPatientProvider.getState().selection?.label ?? null;

test('back from the page of another child a mother acts for the first one again, and then for herself', () => {
  const leaveEsther = selectActingFor(esther);
  const leaveNathan = selectActingFor(nathan);
  expect(whom()).toBe('Nathan');
  leaveNathan();
  expect(whom()).toBe('Esther');
  const leaveNathanAgain = selectActingFor(nathan);
  leaveEsther();
  expect(whom()).toBe('Nathan');
  leaveNathanAgain();
  expect(whom()).toBeNull();
});

test('no link gives a child the name of another', () => {
  const page = aboutNamedPatient(new URLSearchParams({ patient: esther.id, label: nathan.label }), null);
  expect(page).toMatchObject({ props: { value: { id: esther.id, label: '' } } });
});
