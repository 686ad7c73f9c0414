import type { FacilityDashboard } from '../../../contract/facility/facilities';
import { renewalNotice, traineeNotice } from '../../../contract/facility/staff';
import type { World } from '../../engine/world';
import { papersToVerify } from './papers';
import type { StaffDeclaration } from './tables';

/** An approved engagement with an end that is near, or has passed without anybody renewing or closing it. */
export const endsWithin = (
  { clock }: World,
  { status, ends_on: endsOn }: Readonly<StaffDeclaration>,
  days: number,
): boolean => status === 'APPROVED' && endsOn !== null && endsOn <= clock.today({ days });

/** Approved, and within its days. */
export function isRunning(
  { clock }: World,
  { status, starts_on, ends_on }: Readonly<StaffDeclaration>,
): boolean {
  const today = clock.today();
  return status === 'APPROVED' && (starts_on ?? '') <= today && (ends_on ?? today) >= today;
}

/** How the staff of a facility stands; the register lists the same declarations. */
export function staffFigures(
  world: World,
  organisationId: string,
): Pick<FacilityDashboard, 'declarations' | 'trainees' | 'renewals_30'> & { toVerify: number } {
  const { tables } = world;
  const all = tables.staffDeclarations.where((each) => each.organisationId === organisationId);
  const declarations: Record<string, number> = {};
  for (const { status } of all) declarations[status] = (declarations[status] ?? 0) + 1;
  const trainees = all.filter(({ inTraining }) => inTraining);
  return {
    declarations,
    trainees: {
      active: trainees.filter((each) => isRunning(world, each)).length,
      ending_14: trainees.filter((each) => endsWithin(world, each, traineeNotice)).length,
    },
    renewals_30: all.filter((each) => !each.inTraining && endsWithin(world, each, renewalNotice)).length,
    toVerify: all.flatMap((each) => papersToVerify(world, each)).length,
  };
}
