/*
 * Fills the sandbox with consultations that are over, each with a report and, where lines are
 * given, a sealed transcript. seedReports finds or inserts an appointment and hands it to
 * leaveBehind, which stores the transcript, the log entries and the report under ids derived from
 * one name. Appointments 1 and 2 are only looked up, so they must exist before this runs. One
 * transcript is altered at the very end, after its fingerprint was taken.
 */
import type { RecordLook } from '../../contract/record_access';
import type { ReportContent } from '../../contract/teleconsultation/reports';
import { seedUserId } from '../account/seeds';
import type { Appointment } from '../appointments/tables';
import { seedDoctorId } from '../care_team/seeds';
import { fingerprint } from '../engine/seal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { workingTextOf } from './report_drafts';
import type { TranscriptSegment } from './tables';

/**
 * Null as the speaker marks an event such as a pause, which segmentsOf turns into an EVENT
 * segment.
 */
type Line = [speaker: 'M' | 'P' | 'R' | null, text: string];

const speakers = { M: 'PRACTITIONER', P: 'PATIENT', R: 'REPRESENTATIVE' } as const;

const segmentsOf = (lines: Line[]): TranscriptSegment[] =>
  lines.map(([speaker, text]) =>
    speaker ? { kind: 'SPEECH', speaker: speakers[speaker], text } : { kind: 'EVENT', speaker: null, text },
  );

/**
 * Two consultations use these lines, "headache" and "heart", so a change here alters both
 * transcripts and their durations.
 */
const headache: Line[] = [
  ['M', "Bonjour, qu'est-ce qui vous amène ?"],
  ['P', "J'ai mal à la tête depuis trois jours, surtout le matin."],
  ['P', 'Je suis fatiguée, mais je n’ai pas de fièvre.'],
  [null, 'Transcription en pause'],
  [null, 'Transcription reprise'],
  ['M', "Il s'agit d'une céphalée de tension."],
  ['M', 'Prenez un comprimé de paracétamol matin et soir pendant trois jours.'],
  ['M', "Buvez plus d'eau et reposez-vous."],
  ['M', 'Revenez me voir dans une semaine si cela continue.'],
];

const fever: Line[] = [
  ['P', 'J’ai de la fièvre et des frissons depuis hier.'],
  ['P', 'Je tousse un peu la nuit.'],
  ['M', 'Le test est positif : c’est un paludisme, je pense à une forme simple.'],
  ['M', 'Prenez le traitement pendant trois jours, avec un repas.'],
  ['M', 'Surveillez votre température et buvez beaucoup.'],
  ['M', 'Revenez dans une semaine pour un contrôle.'],
];

/**
 * The tests expect an AI draft of this talk to hold "motif" alone, so adding a diagnosis or advice
 * here could break them.
 */
const knee: Line[] = [
  ['P', 'Mon genou me fait mal depuis une chute.'],
  ['M', 'Pouvez-vous marcher ?'],
];

const childCough: Line[] = [
  ['R', 'Nathan tousse depuis quatre jours.'],
  ['P', 'Ça gratte dans la gorge.'],
  ['M', "Il s'agit d'un rhume."],
];

const headacheReport: ReportContent = {
  motif: 'Maux de tête depuis trois jours, surtout le matin.',
  symptomes: 'Fatigue, pas de fièvre.',
  diagnostic: 'Céphalée de tension.',
  traitement: 'Paracétamol 500 mg matin et soir pendant trois jours.',
  conseils: "Boire plus d'eau, se reposer.",
  suivi: 'Revoir dans une semaine si les douleurs persistent.',
};

/** By name, so that others can lead to them. */
export const seedTranscriptId = (name: string): string => seedId(`transcript ${name}`);
export const seedReportId = (name: string): string => seedId(`report ${name}`);

/** Consultations that are over: sealed transcripts and a broken one, reports that are signed and that wait for it. */
export function seedReports(world: World): void {
  const { tables, clock } = world;
  const doctor = seedUserId('DOCTOR');

  const consultation = (
    name: string,
    patient: string,
    practitionerUserId: string,
    daysAgo: number,
    mode: Appointment['mode'],
  ) => {
    const startsAt = clock.now({ days: -daysAgo });
    return tables.appointments.insert({
      id: seedId(`appointment ${name}`),
      patientId: seedId(`patient ${patient}`),
      practitionerUserId,
      mode,
      status: 'completed',
      startsAt,
      reason: null,
      immediate: false,
      startedAt: startsAt,
      createdAt: startsAt,
    });
  };

  // Null lines mean no transcript, and null for signed leaves a draft. So "checkup" gets a draft
  // with empty content and working text, "fever" a sealed transcript with a draft, and "headache"
  // a sealed transcript with a signed report.
  const leaveBehind = (
    name: string,
    { id: appointmentId, patientId, practitionerUserId, startsAt }: Readonly<Appointment>,
    lines: Line[] | null,
    signed: ReportContent | null,
  ) => {
    const segments = segmentsOf(lines ?? []);
    const of = { appointmentId, patientId, practitionerUserId };
    // Stays null without lines. Otherwise the duration follows from their number: nine lines give
    // 75 + 540 = 615 seconds. The fingerprint is taken of the very segments that are stored, so
    // the seal holds at first.
    const transcript =
      lines &&
      tables.transcripts.insert({
        ...of,
        id: seedTranscriptId(name),
        status: 'SEALED',
        startedAt: startsAt,
        durationS: 75 + lines.length * 60,
        isSimulated: true,
        segments,
        sha256: fingerprint(segments),
      });
    // 1,800,000 milliseconds are 30 minutes: a consultation that started at 10:00 has its report
    // signed at 10:30. A draft keeps null.
    const signedAt = signed && new Date(Date.parse(startsAt) + 1_800_000).toISOString();
    const log = (action: RecordLook, itemId: string, at: string) =>
      tables.recordAccesses.insert({
        patientId,
        userId: practitionerUserId,
        action,
        itemId,
        purpose: null,
        refused: false,
        at,
      });
    if (transcript) log('TRANSCRIPT_SEALED', transcript.id, startsAt);
    if (signedAt) log('REPORT_SIGNED', seedReportId(name), signedAt);
    // Comes after the transcript, whose id and working text it needs. Only a signed report with a
    // transcript counts as AI-assisted; a draft starts without that mark.
    tables.consultationReports.insert({
      ...of,
      id: seedReportId(name),
      status: signed ? 'SIGNED' : 'DRAFT',
      content: signed ?? {},
      workingText: transcript ? workingTextOf(transcript) : '',
      aiAssisted: signed !== null && lines !== null,
      transcriptId: transcript?.id ?? null,
      createdAt: startsAt,
      signedAt,
      sha256: signed && fingerprint(signed),
    });
  };

  const known = (count: number) => tables.appointments.mustGet(seedId(`appointment ${count}`));
  leaveBehind('checkup', known(1), null, null);
  leaveBehind('headache', known(2), headache, headacheReport);
  leaveBehind('fever', consultation('fever', 'PATIENT', doctor, 30, 'VIDEO'), fever, null);
  leaveBehind('knee', consultation('knee', 'PARAMEDIC', doctor, 12, 'AUDIO'), knee, null);
  const heart = consultation('heart', 'PATIENT', seedDoctorId('Sarah'), 45, 'AUDIO');
  leaveBehind('heart', heart, headache, { motif: 'Palpitations', conseils: 'Moins de café.' });
  leaveBehind('cough', consultation('cough', 'Nathan', seedDoctorId('Annie'), 20, 'VIDEO'), childCough, {
    motif: 'Toux depuis quatre jours.',
    diagnostic: 'Rhume.',
  });

  // Somebody has written into the file behind the application's back.
  const broken = tables.transcripts.mustGet(seedTranscriptId('heart'));
  // The stored fingerprint still belongs to nine segments, while eight remain, so a reader who
  // compares them finds the seal broken. Had the line been left out before the insert, the
  // fingerprint would fit.
  tables.transcripts.update(broken.id, { segments: broken.segments.slice(1) });
}
