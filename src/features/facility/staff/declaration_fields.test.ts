import { expect, test } from 'vitest';
import { changedFields, fieldsOf } from './declaration_fields';

test('a saved form changes what she has changed, and nothing that a colleague has written since', () => {
  const opened = fieldsOf({ last_name: 'ILUNGA', first_name: 'Rose', specialty: 'Cardiologie', phone: '' });
  const present = { ...opened, phone: '+243810000001', function_title: 'Cheffe' };
  const answers = { ...opened, first_name: 'Rosalie', specialty: '', training_program: '' };
  expect(changedFields(answers, opened, present)).toEqual({ ...present, first_name: 'Rosalie' });
  const specialist = { ...answers, category: 'SPECIALIST', specialty: 'Pédiatrie' } as const;
  expect(changedFields(specialist, opened, present)).toMatchObject({
    category: 'SPECIALIST',
    specialty: 'Pédiatrie',
    function_title: 'Cheffe',
  });
});
