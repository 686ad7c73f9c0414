import { seedOncologyContents } from './content_seeds';
import { oncologyContentDecisions, oncologyContentProcedures } from './contents';
import { oncologyNetworkProcedures } from './network';
import { seedOncologists } from './network_seeds';
import { seedOncologyPatient } from './patient_seeds';
import { oncologyRecordForms } from './record_forms';
import { oncologyRecordViews } from './record_views';
import { sideEffectProcedures } from './side_effects';
import { oncologySupportDecisions, oncologySupportProcedures } from './support';
import { seedSupport } from './support_seeds';

export const oncology = {
  procedures: [
    oncologyContentProcedures,
    oncologyNetworkProcedures,
    oncologyRecordViews,
    oncologyRecordForms,
    sideEffectProcedures,
    oncologySupportProcedures,
  ],
  decisions: [oncologyContentDecisions, oncologySupportDecisions],
  seeds: [seedOncologyContents, seedOncologists, seedOncologyPatient, seedSupport],
};
