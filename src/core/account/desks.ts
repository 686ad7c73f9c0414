import type { WorkspaceOrganisation } from './workspace_access';

export interface Desk extends Pick<WorkspaceOrganisation, 'orgId' | 'name'> {
  at: 'pharmacy' | 'laboratory';
  opens: `/pro/pharmacy/${string}` | `/pro/lab/${string}`;
}

/** The pharmacies and laboratories in which somebody serves, each with a page of its own for that. */
export const desksOf = (organisations: readonly WorkspaceOrganisation[]): Desk[] =>
  organisations.flatMap(({ orgId, name, type, verified }): Desk[] => {
    const id = encodeURIComponent(orgId);
    if (!verified) return [];
    if (type === 'PHARMACY') return [{ orgId, name, at: 'pharmacy', opens: `/pro/pharmacy/${id}` }];
    return type === 'LABORATORY' || type === 'IMAGING_CENTER'
      ? [{ orgId, name, at: 'laboratory', opens: `/pro/lab/${id}` }]
      : [];
  });
