import type { WorkplaceParams, WorkplaceRow } from '../../../../contract/dossier/professional';

/** A facility where a professional works, registered here or declared in her own words. */
export type Workplace = Partial<WorkplaceRow>;

export const workplaceName = ({ name, other_name }: Workplace): string => name ?? other_name ?? '';

/** Adds a facility, unless it is there already; the first one is the main one. */
export function withWorkplace(workplaces: readonly Workplace[], added: Workplace): readonly Workplace[] {
  if (added.org_id && workplaces.some(({ org_id }) => org_id === added.org_id)) return workplaces;
  return [...workplaces, { ...added, is_primary: workplaces.length === 0 }];
}

export const withMainWorkplace = (workplaces: readonly Workplace[], main: number): Workplace[] =>
  workplaces.map((workplace, index) => ({ ...workplace, is_primary: index === main }));

/** When the main facility goes, the first of the others takes its place. */
export function withoutWorkplace(workplaces: readonly Workplace[], removed: number): Workplace[] {
  const left = workplaces.filter((_, index) => index !== removed);
  return left.some(({ is_primary }) => is_primary) ? left : withMainWorkplace(left, 0);
}

const keyOf = (workplace: Workplace): string => workplace.org_id ?? workplaceName(workplace);

/** Those of them that she has taken away herself, together with the earlier ones. */
export const removedWorkplaces = (
  before: readonly Workplace[],
  after: readonly Workplace[],
  earlier: readonly string[],
): string[] => {
  const left = after.map(keyOf);
  return [...new Set([...earlier, ...before.map(keyOf)])].filter((key) => !left.includes(key));
};

/**
 * What she has changed, joined with where she works by now: what was confirmed since she began stays unless she has
 * removed it herself, and what has ended since isn't asked for anew.
 */
export function joinWorkplaces(
  typed: readonly Workplace[],
  removed: readonly string[],
  now: readonly Workplace[],
): Workplace[] {
  const known = now.map(keyOf);
  const kept = typed.filter((each) => !each.org_id || !each.status || known.includes(each.org_id));
  const mentioned = [...kept.map(keyOf), ...removed];
  const added = now.filter((each) => !mentioned.includes(keyOf(each)));
  const joined = [...kept, ...added.map((each) => ({ ...each, is_primary: false }))];
  return joined.some(({ is_primary }) => is_primary) ? joined : withMainWorkplace(joined, 0);
}

export function mainWorkplaceName(workplaces: readonly Workplace[]): string | null {
  const main = workplaces.find(({ is_primary }) => is_primary === true);
  return main ? workplaceName(main) : null;
}

/** The facilities in the form in which the backend takes them. */
export const affiliationsPayload = (workplaces: readonly Workplace[]): WorkplaceParams[] =>
  workplaces.map(({ org_id, name, other_name, other_city, other_type, member_number, is_primary }) => ({
    ...(org_id ? { org_id } : { other_name: other_name ?? name ?? null }),
    ...(other_city && { other_city }),
    ...(other_type && { other_type }),
    ...(member_number && { member_number }),
    is_primary: is_primary === true,
  }));
