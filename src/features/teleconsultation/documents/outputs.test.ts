import { expect, test } from 'vitest';
import type { ConsultationReportRow, TranscriptRow } from '../../../../contract/teleconsultation/reports';
import { pickIn } from '../../../core/text/language';
import { formatIn } from '../../../core/text/use_format';
import { formatConsultationDuration } from '../consultation_duration';
import { countReports } from '../reports/my_reports';
import { sectionTexts, writtenContent } from '../reports/report_draft';
import { reportDocument, reportText } from './report_outputs';
import { transcriptText } from './transcript_text';

const english = pickIn('en');

const report: ConsultationReportRow = {
  ok: true,
  practitioner: 'Dr A',
  practitioner_specialty: null,
  practitioner_license: null,
  signed_at: 'yesterday',
  patient_name: null,
  patient_birth_date: null,
  consultation_at: '2026-12-30T15:30:00',
  consultation_mode: null,
  content: { conseils: 'Rest', motif: 'Cough', suivi: '' },
  sha256: 'abc',
  intact: true,
  ai_assisted: false,
  transcript_id: null,
};

/** Of the machine that runs this. */
const zone = formatIn('en').zone(report.consultation_at);

test('a report is written out without what it lacks, its sections in their order', () => {
  expect(reportText(english, report)).toBe(
    "Doctor's report — Dr A — yesterday\nPatient\u00a0: —\nReason\u00a0: Cough\nAdvice\u00a0: Rest\n\nSHA-256 fingerprint: abc",
  );
  const bare = reportDocument(english, formatIn('en'), report);
  expect(bare.introLines).toEqual([
    'Patient\u00a0: —',
    `Consultation\u00a0: 30\u00a0Dec\u00a02026 15:30${zone}`,
    'Signed by\u00a0: Dr A',
    'Validated on\u00a0: —',
  ]);
  expect(bare.sections.map(({ title }) => title)).toEqual(['Reason', 'Advice', 'Authenticity']);
  const full = reportDocument(english, formatIn('en'), {
    ...report,
    patient_name: 'Grâce',
    patient_birth_date: '1992-09-22',
    consultation_mode: 'IN_PERSON',
    practitioner_specialty: 'Cardiologie',
    practitioner_license: 'CNOM-1',
  });
  expect(full.introLines.slice(0, 3)).toEqual([
    'Patient\u00a0: Grâce (born 1992-09-22)',
    `Consultation\u00a0: 30\u00a0Dec\u00a02026 15:30${zone} — IN_PERSON (In person)`,
    'Signed by\u00a0: Dr A — Cardiologie — licence CNOM-1',
  ]);
});

test('a report that was changed after it was signed warns wherever it is read', () => {
  const changed = { ...report, patient_name: 'Grâce', intact: false };
  const warning = 'WARNING: this is no longer the text that the doctor signed. Do not rely on it.';
  expect(reportText(english, changed).split('\n').slice(0, 3)).toEqual([
    warning,
    "Doctor's report — Dr A — yesterday",
    'Patient\u00a0: Grâce',
  ]);
  const { introLines, sections, footerLabel } = reportDocument(english, formatIn('en'), changed);
  expect(introLines[0]).toBe(warning);
  expect(sections.at(-1)?.lines).toEqual(['SHA-256 fingerprint\u00a0: abc', warning]);
  expect(footerLabel).toMatch(/ — WARNING: .* — Patient\u00a0: Grâce$/);
});

test('a transcript says who spoke and what happened, also before it is sealed', () => {
  const transcript: TranscriptRow = {
    ok: true,
    practitioner: 'Dr A',
    started_at: '2026-12-30T15:30:00Z',
    duration_s: null,
    is_simulated: false,
    seal: null,
    segments: [
      { kind: 'SPEECH', speaker: 'PRACTITIONER', text: 'Hello' },
      { kind: 'SPEECH', speaker: 'NEIGHBOUR', text: 'Hi' },
      { kind: 'PAUSE', speaker: null, text: 'paused' },
    ],
  };
  expect(transcriptText(english, transcript)).toBe(
    'Transcript — Dr A — 2026-12-30T15:30:00Z\nSHA-256 fingerprint: —\n\nDoctor\u00a0: Hello\nPatient\u00a0: Hi\n[paused]',
  );
});

test('only written sections are sent, and only texts are taken from a proposal', () => {
  expect(writtenContent({ motif: ' Cough ', suivi: '  ', working_text: 'x' })).toEqual({ motif: 'Cough' });
  expect(sectionTexts({ motif: 'Cough', conseils: 3, other: 'x' } as never)).toEqual({ motif: 'Cough' });
  expect(sectionTexts(null)).toEqual({});
});

test.each([
  [null, '—'],
  [45, '45 s'],
  [62.9, '1 min 02 s'],
  [75, '1 min 15 s'],
])('%s seconds are %s', (seconds, text) => {
  expect(formatConsultationDuration(seconds)).toBe(text);
});

test('reports are counted: those of this month by their own day, whatever isn’t signed as to finish', () => {
  const row = (kind: string, at: string | null, appointment_id: string | null = 'a1') => ({
    kind,
    at,
    id: kind,
    patient: null,
    appointment_id,
  });
  const reports = [
    row('SIGNED', '2026-12-01'),
    row('SIGNED', '2025-12-01'),
    row('SIGNED', null),
    row('DRAFT', '2026-12-01'),
    row('NEW', null),
    // Not every backend says of which consultation.
    row('SIGNED', '2026-12-01', null),
  ];
  expect(countReports(reports, new Date(2026, 11, 31))).toEqual({ signed: 4, thisMonth: 2, toFinish: 2 });
});
