import type { WorkspaceOrganisation } from './workspace_access';

export interface Desk extends Pick<WorkspaceOrganisation, 'name'> {
  at: 'pharmacy' | 'laboratory';
  opens: `/pro/pharmacy/${string}` | `/pro/lab/${string}`;
}

/** The pharmacies and laboratories in which somebody serves, each with a page of its own for that. */
export function desksOf(organisations: readonly WorkspaceOrganisation[]): Desk[] {
  const ofTypes = (...types: string[]) => organisations.filter(({ type }) => types.includes(type));
  return [
    ...ofTypes('PHARMACY').map(
      ({ orgId, name }): Desk => ({ name, at: 'pharmacy', opens: `/pro/pharmacy/${orgId}` }),
    ),
    ...ofTypes('LABORATORY', 'IMAGING_CENTER').map(
      ({ orgId, name }): Desk => ({ name, at: 'laboratory', opens: `/pro/lab/${orgId}` }),
    ),
  ];
}
