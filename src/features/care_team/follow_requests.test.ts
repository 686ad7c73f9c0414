import { expect, test } from 'vitest';
import { awaitedOf } from './follow_requests';

test('whoever has asked a doctor can still ask another one of the same name', () => {
  const request = { doctor_name: 'Ilunga Paul', kind: 'GENERAL', status: 'PENDING' } as const;
  const [paul, namesake, anne] = [{ name: 'Ilunga Paul' }, { name: 'Ilunga Paul' }, { name: 'Mbuyi Anne' }];
  expect(awaitedOf([paul, anne], [request], 'GENERAL')).toEqual([paul]);
  expect(awaitedOf([paul, anne], [request], 'PRIVATE')).toEqual([]);
  expect(awaitedOf([paul, namesake, anne], [request], 'GENERAL')).toEqual([]);
});
