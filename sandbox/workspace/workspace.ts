import type { WorklistProcedures, WorklistRow } from '../../contract/workspace/worklist';
import { emergencyItems } from '../emergency/responses';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { criticalResultItems } from '../laboratory/results';
import type { Tables } from '../tables';
import { doseProcedures } from './doses_given';
import { handoffProcedures } from './handoffs';
import { seedNursing } from './nursing_seeds';

/** Where the work comes from that waits for a professional; each capability adds its own kind. */
const sources: ((caller: Caller, tables: Tables, world: World) => WorklistRow[])[] = [
  emergencyItems,
  criticalResultItems,
];

const severities = ['CRITICAL', 'URGENT'];
const urgency = ({ severity }: WorklistRow): number =>
  severities.includes(severity) ? severities.indexOf(severity) : severities.length;

const worklistProcedures: Implementation<WorklistProcedures> = {
  professional_worklist(_params, caller, tables, world) {
    caller.must(caller.isVerifiedProfessional());
    return sources
      .flatMap((items) => items(caller, tables, world))
      .sort((one, other) => urgency(one) - urgency(other));
  },
};

export const workspace = {
  procedures: [worklistProcedures, doseProcedures, handoffProcedures],
  seeds: [...seedNursing],
};
