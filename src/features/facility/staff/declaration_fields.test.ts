import { expect, test } from 'vitest';
import { fieldsOf, typedFields } from './declaration_fields';

test('what a form asks only of some is left as it was for the others', () => {
  const opened = fieldsOf({ last_name: 'ILUNGA', first_name: 'Rose', specialty: 'Cardiologie' });
  const answers = { ...opened, first_name: 'Rosalie', specialty: '', training_program: '' };
  expect(typedFields(answers, opened)).toEqual({ ...opened, first_name: 'Rosalie' });
  const specialist = { ...answers, category: 'SPECIALIST', specialty: 'Pédiatrie' } as const;
  expect(typedFields(specialist, opened)).toMatchObject({ specialty: 'Pédiatrie' });
});
