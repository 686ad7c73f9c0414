import type {
  ReportContent,
  ReportProcedures,
  ReportRequests,
} from '../../contract/teleconsultation/reports';
import { providerState } from '../assistant/requests';
import type { Caller } from '../engine/caller';
import type { Implementation, Requests } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { fingerprint } from '../engine/seal';
import type { World } from '../engine/world';
import { logAccess } from '../permissions/record_access';
import { writeEvent } from '../record/clinical_events';
import type { Tables } from '../tables';
import { proposeSections } from './proposed_sections';
import { findSimilarCases } from './similar_cases';
import type { ConsultationReport, Transcript } from './tables';

const sections = ['motif', 'symptomes', 'diagnostic', 'traitement', 'conseils', 'suivi'];
/** Of these a signed report says something to at least one. */
const mostImportant = ['motif', 'diagnostic', 'conseils'];

const speakers = { PRACTITIONER: 'Médecin', PATIENT: 'Patient', REPRESENTATIVE: 'Représentant légal' };

export const workingTextOf = ({ segments }: Transcript): string =>
  segments.map(({ speaker, text }) => (speaker ? `${speakers[speaker]} : ${text}` : `[${text}]`)).join('\n');

const transcriptOf = ({ transcripts }: Tables, appointmentId: string) =>
  transcripts.find((transcript) => transcript.appointmentId === appointmentId);

function mustBeOpenDraft(caller: Caller, { consultationReports }: Tables, id: string): ConsultationReport {
  const report = consultationReports.mustGet(id);
  caller.must(report.practitionerUserId === caller.userId);
  if (report.status === 'SIGNED') throw new Refusal('REPORT_SIGNED', 409);
  return report;
}

/** The report of a consultation that the caller has held or is holding. */
function reportOf(appointmentId: string, caller: Caller, { tables, clock }: World): ConsultationReport {
  const { id, patientId, practitionerUserId } = tables.appointments.mustGet(appointmentId);
  caller.must(practitionerUserId === caller.userId);
  const known = tables.consultationReports.find((report) => report.appointmentId === id);
  if (known) return known;
  return tables.consultationReports.insert({
    appointmentId: id,
    patientId,
    practitionerUserId,
    status: 'DRAFT',
    content: {},
    workingText: '',
    aiAssisted: false,
    transcriptId: null,
    createdAt: clock.now(),
    signedAt: null,
    sha256: null,
  });
}

export const reportDraftProcedures: Implementation<
  Omit<ReportProcedures, 'patient_consultations' | 'get_transcript' | 'get_report'>
> = {
  start_report_draft({ p_appointment }, caller, tables, world) {
    let report = reportOf(p_appointment, caller, world);
    const transcript = transcriptOf(tables, p_appointment);
    // A draft may have been begun while the consultation still went on.
    if (report.status === 'DRAFT' && report.workingText === '' && transcript?.status === 'SEALED') {
      report = tables.consultationReports.update(report.id, { workingText: workingTextOf(transcript) });
    }
    const { id, status, aiAssisted, workingText, content } = report;
    return { id, status, ai_assisted: aiAssisted, working_text: workingText, content };
  },

  save_report_draft({ p_draft, p_content, p_working_text }, caller, tables) {
    const { id } = mustBeOpenDraft(caller, tables, p_draft);
    const content: ReportContent = {};
    for (const section of sections) {
      const text = p_content[section]?.trim();
      if (text) content[section] = text;
    }
    tables.consultationReports.update(id, { content, workingText: p_working_text });
    return null;
  },

  sign_report({ p_draft }, caller, tables, world) {
    const { id, patientId, appointmentId, content } = mustBeOpenDraft(caller, tables, p_draft);
    if (!mostImportant.some((section) => content[section])) throw new Refusal('REPORT_EMPTY');
    tables.consultationReports.update(id, {
      status: 'SIGNED',
      transcriptId: transcriptOf(tables, appointmentId)?.id ?? null,
      signedAt: world.clock.now(),
      sha256: fingerprint(content),
    });
    logAccess(world, caller, { patientId, itemId: id, action: 'REPORT_SIGNED' });
    const { diagnostic: label } = content;
    if (label) writeEvent(world, { patientId, type: 'DIAGNOSIS', label, userId: caller.userId });
    world.notifySideOf(patientId, { category: 'MEDICAL', titleKey: 'notifReportSigned' });
    return null;
  },

  similar_cases({ p_symptoms }, caller) {
    caller.must(caller.isVerifiedProfessional());
    if (p_symptoms.trim() === '') throw new Refusal('SYMPTOMS_REQUIRED');
    return findSimilarCases(p_symptoms);
  },

  my_consultation_reports(_params, caller, { consultationReports, patients }) {
    const userId = caller.mustBeSignedIn();
    const isUnfinished = ({ kind }: { kind: string }) => Number(kind !== 'SIGNED');
    return (
      consultationReports
        .where(({ practitionerUserId }) => practitionerUserId === userId)
        .map(({ id, status, patientId, appointmentId, signedAt, createdAt }) => ({
          kind: status,
          patient: patients.get(patientId)?.fullName ?? null,
          at: signedAt ?? createdAt,
          id,
          appointment_id: appointmentId,
        }))
        // What she still has to write comes first.
        .sort((one, other) => isUnfinished(other) - isUnfinished(one) || other.at.localeCompare(one.at))
    );
  },
};

export const reportDraftRequests: Requests<ReportRequests> = {
  'POST /appointments/{id}/report-draft/ai'({ parts }, caller, tables, world) {
    const { id } = mustBeOpenDraft(caller, tables, reportOf(parts.id, caller, world).id);
    if (providerState(world) !== 'WORKING') throw new Refusal('AI_NOT_ENABLED', 409);
    const { workingText } = tables.consultationReports.mustGet(id);
    if (workingText.trim() === '') throw new Refusal('NOTHING_TO_DRAFT', 409);
    tables.consultationReports.update(id, { aiAssisted: true });
    return { content: proposeSections(workingText) };
  },
};
