import type { WorklistProcedures, WorklistRow } from '../../contract/workspace/worklist';
import { emergencyItems } from '../emergency/responses';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { criticalResultItems } from '../laboratory/critical_results';
import { rejectedSpecimenItems } from '../laboratory/specimens';
import type { Tables } from '../tables';
import {
  adherenceAlertItems,
  adverseEventItems,
  measurementAlertItems,
  substitutionItems,
} from './alert_items';
import { alertProcedures } from './alerts';
import { remindOfTasks, taskProcedures } from './care_tasks';
import { deathDecisions } from './death';
import { doseProcedures } from './doses_given';
import { handoffProcedures } from './handoffs';
import { identificationDecisions } from './identification';
import { seedNursing } from './nursing_seeds';
import { seedTasks } from './task_seeds';
import { transferItems, transferProcedures } from './transfers';
import { wardProcedures } from './ward';
import { wardDecisions } from './ward_decisions';
import { seedWard } from './ward_seeds';
import { seedWorklist } from './worklist_seeds';

/** Where the work comes from that waits for a professional; each capability adds its own kind. */
const sources: ((caller: Caller, tables: Tables, world: World) => WorklistRow[])[] = [
  emergencyItems,
  criticalResultItems,
  rejectedSpecimenItems,
  measurementAlertItems,
  transferItems,
  adverseEventItems,
  adherenceAlertItems,
  substitutionItems,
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
  procedures: [
    worklistProcedures,
    wardProcedures,
    transferProcedures,
    alertProcedures,
    taskProcedures,
    doseProcedures,
    handoffProcedures,
  ],
  decisions: [wardDecisions, deathDecisions, identificationDecisions],
  routines: [remindOfTasks],
  seeds: [...seedNursing, ...seedWard, seedWorklist, seedTasks],
};
