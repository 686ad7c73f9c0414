import { expect, test } from 'vitest';
import type { WorkspaceAccess } from '../../core/account/workspace_access';
import { professionalSpaceEntries } from './professional_space_entries';

const nothing: WorkspaceAccess = {
  verifiedProfessional: false,
  mfaOk: true,
  roles: [],
  canPrescribe: false,
  eligibleResponder: false,
  responderAvailable: false,
  departments: [],
  organisations: [],
};

const organisation = (type: string, verified = true) => ({ orgId: type, name: type, type, verified });

test.each<[string, Partial<WorkspaceAccess>, string[]]>([
  ['an organisation that is not verified yet', { organisations: [organisation('PHARMACY', false)] }, []],
  [
    'pharmacies before laboratories, and an imaging centre as one of them',
    {
      organisations: [organisation('IMAGING_CENTER'), organisation('HOSPITAL'), organisation('PHARMACY')],
    },
    ['/pro/pharmacy/PHARMACY', '/pro/lab/IMAGING_CENTER'],
  ],
  [
    'a dispatcher who treats nobody',
    { roles: ['MEDICAL_ADMIN'], departments: [{ departmentId: 'D', name: 'Urgences', orgName: 'Elikya' }] },
    ['/pro/regulation', '/pro/department/D'],
  ],
])('%s', (_case, access, locations) => {
  expect(professionalSpaceEntries({ ...nothing, ...access }).map(({ opens }) => opens)).toEqual(locations);
});
