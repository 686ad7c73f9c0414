import { consultationProcedures, consultationRequests } from './consultation';
import { consultationDecisions } from './decisions';
import { consultationListings } from './listings';
import { reportProcedures } from './reports';
import { transcriptionProcedures } from './transcription';

export const teleconsultation = {
  procedures: [consultationProcedures, transcriptionProcedures, reportProcedures],
  requests: consultationRequests,
  decisions: consultationDecisions,
  listings: consultationListings,
};
