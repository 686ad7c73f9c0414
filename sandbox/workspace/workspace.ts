import type { WorklistRow, WorkspaceProcedures } from '../../contract/workspace';
import { emergencyItems } from '../emergency/responses';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { criticalResultItems } from '../laboratory/results';
import type { Tables } from '../tables';

/** Where the work comes from that waits for a professional; each capability adds its own kind. */
const sources: ((caller: Caller, tables: Tables, world: World) => WorklistRow[])[] = [
  emergencyItems,
  criticalResultItems,
];

const severities = ['CRITICAL', 'URGENT'];
const urgency = ({ severity }: WorklistRow): number =>
  severities.includes(severity) ? severities.indexOf(severity) : severities.length;

const workspaceProcedures: Implementation<WorkspaceProcedures> = {
  professional_worklist(_params, caller, tables, world) {
    caller.must(caller.isVerifiedProfessional());
    return sources
      .flatMap((items) => items(caller, tables, world))
      .sort((one, other) => urgency(one) - urgency(other));
  },
};

export const workspace = {
  procedures: [workspaceProcedures],
};
