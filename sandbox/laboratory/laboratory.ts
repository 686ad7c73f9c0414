import { benchProcedures } from './bench';
import { keepCriticalResultsCurrent } from './critical_results';
import { laboratoryDecisions, laboratoryListings } from './decisions';
import { qualityControlProcedures } from './quality_control';
import { seedLaboratory } from './seeds';
import { specimenProcedures } from './specimens';
import { laboratoryViews } from './views';

export const laboratory = {
  routines: [keepCriticalResultsCurrent],
  procedures: [benchProcedures, specimenProcedures, qualityControlProcedures],
  views: [laboratoryViews],
  decisions: [laboratoryDecisions],
  listings: [laboratoryListings],
  seeds: seedLaboratory,
};
