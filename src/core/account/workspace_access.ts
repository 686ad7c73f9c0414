import { queryOptions } from '@tanstack/react-query';
import type { DepartmentRow, OrganisationRow, WorkspaceRow } from '../../../contract/account';
import { callAppRpc } from '../backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList, toJsonMapOrNull } from '../backend/json_map';
import { remembered } from '../offline/kept_for_one';

export interface WorkspaceDepartment {
  departmentId: string;
  name: string;
  orgName: string;
}

export interface WorkspaceOrganisation {
  orgId: string;
  name: string;
  type: string;
  verified: boolean;
}

/** What the signed-in person may do as a professional. */
export interface WorkspaceAccess {
  verifiedProfessional: boolean;
  mfaOk: boolean;
  roles: string[];
  canPrescribe: boolean;
  eligibleResponder: boolean;
  responderAvailable: boolean;
  departments: WorkspaceDepartment[];
  organisations: WorkspaceOrganisation[];
}

function parseDepartment(row: JsonMap): WorkspaceDepartment {
  const { requiredText } = fieldsOf<DepartmentRow>(row);
  return {
    departmentId: requiredText('department_id'),
    name: requiredText('name'),
    orgName: requiredText('org_name'),
  };
}

function parseOrganisation(row: JsonMap): WorkspaceOrganisation {
  const { requiredText, flag } = fieldsOf<OrganisationRow>(row);
  return {
    orgId: requiredText('org_id'),
    name: requiredText('name'),
    type: requiredText('type'),
    verified: flag('verified'),
  };
}

export function parseWorkspaceAccess(answer: unknown): WorkspaceAccess {
  const map = toJsonMapOrNull(answer);
  if (!map) throw new TypeError('The workspace is missing');
  const { flag, list } = fieldsOf<WorkspaceRow>(map);
  return {
    verifiedProfessional: flag('verified_professional'),
    mfaOk: flag('mfa_ok'),
    roles: list('roles').map(String),
    canPrescribe: flag('can_prescribe'),
    eligibleResponder: flag('eligible_responder'),
    responderAvailable: flag('responder_available'),
    departments: toJsonMapList(map.departments).map(parseDepartment),
    organisations: toJsonMapList(map.organizations).map(parseOrganisation),
  };
}

export const workspaceAccessProvider = queryOptions({
  queryKey: ['my_workspace'],
  queryFn: remembered('tuvela.workspace', () => callAppRpc('my_workspace'), parseWorkspaceAccess),
});

/** Whether there is anything for this person in the professional space; an organisation needn't be verified for it. */
export const hasProfessionalSpace = (access: WorkspaceAccess): boolean =>
  access.verifiedProfessional ||
  access.eligibleResponder ||
  access.roles.includes('MEDICAL_ADMIN') ||
  access.departments.length > 0 ||
  access.organisations.length > 0;
