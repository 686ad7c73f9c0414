import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { seedProgrammeId } from '../../sandbox/coverage/employer_seeds';
import { seedInvoiceId } from '../../sandbox/coverage/invoice_seeds';
import { seedId } from '../../sandbox/engine/seed_id';
import { seedDeclarationId } from '../../sandbox/facility/staff/seeds';
import { monitoredPatientId } from '../../sandbox/measurements/monitored_patient';
import { seedPhotoCaseId } from '../../sandbox/photos/seeds';
import { seedReportId, seedTranscriptId } from '../../sandbox/teleconsultation/seeds';
import { seedWardId } from '../../sandbox/workspace/ward_seeds';
import { unnamedExample } from './visit';

/** What stands for the parameters of a location, by its path; a page that is about something needs a seeded one. */
const examples: Record<string, string> = {
  '/billing/receipts/:id': seedId('receipt PATIENT PATIENT_BASIC_USD 1'),
  '/call/:id': seedId('no call'),
  '/connect/:id': seedConversationId('PATIENT DOCTOR'),
  '/coverage/employers/:id': seedProgrammeId,
  '/coverage/invoices/:id': seedInvoiceId('HE-0108'),
  '/employer/:id': seedProgrammeId,
  '/facility/staff/:id': seedDeclarationId('Clarisse'),
  '/family/:id': seedId('patient Nathan'),
  '/insurance/catalog/:org': seedId('organisation INSURANCE'),
  '/measurements/history/:type': 'BLOOD_PRESSURE',
  '/my-staff-declarations/:id': seedDeclarationId('Clarisse'),
  '/photos/:id': seedPhotoCaseId('rash'),
  '/pro/department/:id': seedWardId,
  '/pro/lab/:org': seedId('organisation LABORATORY'),
  '/pro/patients/:id': monitoredPatientId,
  '/pro/patients/:id/prescribe': seedId('patient PATIENT'),
  '/pro/pharmacy/:org': seedId('organisation PHARMACY'),
  '/pro/pharmacy/:org/orders': seedId('organisation PHARMACY'),
  '/pro/pharmacy/:org/shop': seedId('organisation PHARMACY'),
  '/records/consultations/report/:id': seedReportId('headache'),
  '/records/consultations/transcript/:id': seedTranscriptId('headache'),
  '/teleconsult/:id': seedId('appointment 3'),
  '/teleconsult/:id/report': seedId('appointment fever'),
  '/pro/photos/:id': seedPhotoCaseId('wound'),
};

/** What stands behind the paths of pages that are found by it. */
const queries: Record<string, string> = {
  '/coverage/invoices/:id': `?org=${seedId('organisation INSURANCE')}&tab=invoices`,
  '/facility/report': `?tab=reports&org=${seedId('organisation HOSPITAL')}&period=last_month`,
  '/oncology/content': `?kind=SCREENING&id=${seedId('oncology SCREENING La mammographie')}`,
  '/oncology/specialists': '?code=MEDICAL',
};

/** The location of a path, with its example in the place of what the path leaves open. */
export const exampleOf = (path: string): string =>
  path.replace(/:\w+/g, examples[path] ?? unnamedExample) + (queries[path] ?? '');
