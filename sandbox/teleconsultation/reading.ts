import type { ReportProcedures } from '../../contract/teleconsultation/reports';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { fingerprint } from '../engine/seal';
import { whenRefused } from '../engine/table';
import { specialties } from '../reference/specialties';
import { logStranger, mayRead, openItem } from './open_item';

const refused = { ok: false, reason: 'FORBIDDEN' } as const;

/** What a consultation has left behind, for whoever may read it. */
export const readingProcedures: Implementation<
  Pick<ReportProcedures, 'patient_consultations' | 'get_transcript' | 'get_report'>
> = {
  patient_consultations({ p_patient }, caller, tables, world) {
    caller.mustBeSignedIn();
    const isTheirs = caller.actsFor(p_patient);
    const rows = tables.appointments
      .where(({ patientId }) => patientId === p_patient)
      .sort((one, other) => other.startsAt.localeCompare(one.startsAt))
      .flatMap(({ id, startsAt, mode, status, practitionerUserId }) => {
        const transcript = tables.transcripts.find(({ appointmentId }) => appointmentId === id);
        const report = tables.consultationReports.find(
          ({ appointmentId, status: state }) => appointmentId === id && state === 'SIGNED',
        );
        if (status !== 'completed' && !transcript && !report) return [];
        const row = {
          date: startsAt,
          mode,
          practitioner: tables.profiles.get(practitionerUserId)?.fullName ?? null,
          duration_s: transcript?.durationS ?? null,
          transcribed: transcript !== undefined,
          transcript_id: transcript && mayRead(world, caller, transcript) ? transcript.id : null,
          report_id: report && mayRead(world, caller, report) ? report.id : null,
        };
        const isOpen = practitionerUserId === caller.userId || row.transcript_id || row.report_id;
        return isTheirs || isOpen ? row : [];
      });
    if (isTheirs || rows.length > 0) return rows;
    // An empty list would say that there was no consultation.
    const wasLetIn = tables.itemShares.find(
      ({ patientId, granteeUserId }) => patientId === p_patient && granteeUserId === caller.userId,
    );
    if (tables.patients.get(p_patient) && !wasLetIn && !caller.caresFor(p_patient)) {
      whenRefused(() => logStranger(world, caller, p_patient));
    }
    throw new Refusal('FORBIDDEN');
  },

  get_transcript({ p_transcript, p_purpose }, caller, tables, world) {
    const transcript = tables.transcripts.mustGet(p_transcript);
    if (!openItem(world, caller, 'TRANSCRIPT', transcript, p_purpose)) return refused;
    const { sha256, segments, practitionerUserId } = transcript;
    return {
      ok: true,
      practitioner: tables.profiles.get(practitionerUserId)?.fullName ?? '',
      started_at: transcript.startedAt,
      duration_s: transcript.durationS,
      is_simulated: transcript.isSimulated,
      seal: sha256 === null ? null : { sealed: true, intact: sha256 === fingerprint(segments), sha256 },
      segments,
    };
  },

  get_report({ p_report, p_purpose }, caller, tables, world) {
    const report = tables.consultationReports.mustGet(p_report);
    const { signedAt, sha256, content } = report;
    if (signedAt === null || sha256 === null) throw new Refusal('FORBIDDEN');
    if (!openItem(world, caller, 'REPORT', report, p_purpose)) return refused;
    const professional = tables.professionals.get(report.practitionerUserId);
    const patient = tables.patients.get(report.patientId);
    const appointment = tables.appointments.get(report.appointmentId);
    const transcript = tables.transcripts.get(report.transcriptId);
    return {
      ok: true,
      practitioner: tables.profiles.get(report.practitionerUserId)?.fullName ?? '',
      practitioner_specialty: specialties.get(professional?.specialtyCode ?? '')?.fr ?? null,
      practitioner_license: professional?.licenseNumber ?? null,
      signed_at: signedAt,
      patient_name: patient?.fullName ?? null,
      patient_birth_date: patient?.dateOfBirth ?? null,
      consultation_at: appointment?.startsAt ?? report.createdAt,
      consultation_mode: appointment?.mode ?? null,
      content,
      sha256,
      intact: sha256 === fingerprint(content),
      ai_assisted: report.aiAssisted,
      // Whoever was shown the report alone is led no further.
      transcript_id: transcript && mayRead(world, caller, transcript) ? transcript.id : null,
    };
  },
};
