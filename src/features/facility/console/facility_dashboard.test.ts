import { expect, test } from 'vitest';
import type { FacilityDashboard } from '../../../../contract/facility/facilities';
import { indicatorGroupsOf } from './facility_dashboard';

test.each([
  ['HOSPITAL', null, 20],
  ['PHARMACY', null, 9],
  ['PHARMACY', { UNAVAILABLE: 1 }, 20],
])('a %s with the services %j reads %i figures', (type, services, count) => {
  const dashboard = { organization: { type }, services } as FacilityDashboard;
  expect(indicatorGroupsOf(dashboard).flatMap(({ indicators }) => indicators)).toHaveLength(count);
});
