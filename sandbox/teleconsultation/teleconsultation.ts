/*
 * Gathers the procedures, requests, operator decisions, listings and seeds of teleconsultation in
 * one object. It has no logic of its own; a further group of procedures or requests has to be
 * entered in the matching list to become part of it.
 */
import { consultationProcedures, consultationRequests } from './consultation';
import { consultationDecisions } from './decisions';
import { shareProcedures } from './item_shares';
import { consultationListings } from './listings';
import { readingProcedures } from './reading';
import { reportDraftProcedures, reportDraftRequests } from './report_drafts';
import { seedReports } from './seeds';
import { transcriptionProcedures } from './transcription';

export const teleconsultation = {
  procedures: [
    consultationProcedures,
    transcriptionProcedures,
    readingProcedures,
    reportDraftProcedures,
    shareProcedures,
  ],
  requests: [consultationRequests, reportDraftRequests],
  decisions: consultationDecisions,
  listings: consultationListings,
  seeds: [seedReports],
};
