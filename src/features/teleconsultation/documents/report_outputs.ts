import type { ConsultationReportRow } from '../../../../contract/teleconsultation/reports';
import type { ReportContent } from '../../../core/pdf/report_pdf';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { consultationModeLabel } from '../consultation_modes';
import { writtenSections } from '../reports/report_sections';
import { fingerprintLabel } from './transcript_text';

const patientLine = (
  pickLocalized: PickLocalized,
  { patient_name: name, patient_birth_date: birthDate }: ConsultationReportRow,
): string =>
  labelled(
    pickLocalized,
    'Patient',
    `${name ?? '—'}${birthDate ? ` (${pickLocalized('né(e) le', 'born')} ${birthDate})` : ''}`,
  );

/** Stands at the top of a report whose words were changed behind its signature. */
const alteredNotes = (pickLocalized: PickLocalized, { intact }: ConsultationReportRow): string[] =>
  intact
    ? []
    : [
        pickLocalized(
          "ATTENTION : ce texte n'est plus celui que le médecin a signé. Ne vous y fiez pas.",
          'WARNING: this is no longer the text that the doctor signed. Do not rely on it.',
        ),
      ];

/** A signed report as a text file. */
export function reportText(pickLocalized: PickLocalized, report: ConsultationReportRow): string {
  const { practitioner, signed_at, content, sha256 } = report;
  return [
    ...alteredNotes(pickLocalized, report),
    `${pickLocalized('Rapport du médecin', "Doctor's report")} — ${practitioner} — ${signed_at}`,
    patientLine(pickLocalized, report),
    ...writtenSections(pickLocalized, content).map(({ title, text }) => labelled(pickLocalized, title, text)),
    '',
    `${fingerprintLabel(pickLocalized)}: ${sha256}`,
  ].join('\n');
}

/** The same as a document that can be handed to somebody else. */
export function reportDocument(
  pickLocalized: PickLocalized,
  format: Format,
  report: ConsultationReportRow,
): ReportContent {
  const {
    practitioner,
    practitioner_specialty: specialty,
    practitioner_license: license,
    consultation_mode: mode,
  } = report;
  // Whoever is handed the document may live by another clock.
  const at = (instant: string | null) => format.dateTime(instant) + format.zone(instant);
  const title = pickLocalized('Compte rendu de consultation', 'Consultation report');
  const patient = patientLine(pickLocalized, report);
  const altered = alteredNotes(pickLocalized, report);
  const signedBy = [
    practitioner,
    specialty,
    license && `${pickLocalized("n° d'ordre", 'licence')} ${license}`,
  ];
  return {
    title,
    introLines: [
      ...altered,
      patient,
      labelled(
        pickLocalized,
        'Consultation',
        [at(report.consultation_at), mode && `${mode} (${consultationModeLabel(pickLocalized, mode)})`]
          .filter(Boolean)
          .join(' — '),
      ),
      labelled(pickLocalized, ['Signé par', 'Signed by'], signedBy.filter(Boolean).join(' — ')),
      labelled(pickLocalized, ['Validé le', 'Validated on'], at(report.signed_at)),
    ],
    sections: [
      ...writtenSections(pickLocalized, report.content).map((section) => ({
        title: section.title,
        rows: [],
        lines: [section.text],
      })),
      {
        title: pickLocalized('Authenticité', 'Authenticity'),
        rows: [],
        lines: [
          labelled(pickLocalized, fingerprintLabel(pickLocalized), report.sha256),
          ...(report.ai_assisted ? [aiAssistedNote(pickLocalized)] : []),
          ...(report.intact
            ? [
                pickLocalized(
                  'Document signé par le praticien ; toute correction se fait par une nouvelle version tracée.',
                  'Document signed by the practitioner; any correction is made through a new traceable version.',
                ),
              ]
            : altered),
        ],
      },
    ],
    // A page that comes loose is filed under whoever it is about.
    footerLabel: [`Tuvela RDC — ${title}`, ...altered, patient].join(' — '),
  };
}

export const aiAssistedNote = (pickLocalized: PickLocalized): string =>
  pickLocalized(
    "Brouillon préparé avec l'aide de l'IA, relu et signé par le médecin.",
    'Draft prepared with AI help, reviewed and signed by the doctor.',
  );
