import type { VaccinationDoseRow } from '../../../../contract/record/vaccinations';
import { buildReportPdf, type PdfSection, type ReportContent } from '../../../core/pdf/report_pdf';
import { localNow } from '../../../core/state/server_clock';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';
import { declaredMark, doseStatuses, doseTitle, type VaccinationPlan } from './vaccination_plan';

function whatWasGiven(pickLocalized: PickLocalized, format: Format, { given }: VaccinationDoseRow): string {
  if (!given) return '—';
  const where = [format.date(given.on), given.lot, given.center].filter(Boolean).join(', ');
  return where + declaredMark(pickLocalized, given);
}

/** The vaccination record of one person, as a school or a border asks for it. */
export function vaccinationReport(
  pickLocalized: PickLocalized,
  format: Format,
  { name, plan }: { name: string; plan: VaccinationPlan },
): ReportContent {
  const { schedule, date_of_birth, doses, other_vaccinations: others } = plan;
  const title = pickLocalized('Fiche vaccinale', 'Vaccination record');
  const calendar = pickLocalized('Calendrier', 'Schedule');
  const line = (label: string, value: string) => `${label}\u00a0: ${value}`;
  const born = date_of_birth
    ? [line(pickLocalized('Date de naissance', 'Date of birth'), format.date(date_of_birth))]
    : [];
  const planned: PdfSection = {
    title: calendar,
    lines: [],
    rows: [
      [
        pickLocalized('Vaccin — dose', 'Vaccine — dose'),
        pickLocalized('Prévu', 'Planned'),
        pickLocalized('Fait (lot, centre)', 'Given (lot, centre)'),
      ],
      ...doses.map((dose) => [
        doseTitle(pickLocalized, dose),
        `${format.date(dose.due_on)} (${doseStatuses.label(pickLocalized, dose.status)})`,
        whatWasGiven(pickLocalized, format, dose),
      ]),
    ],
  };
  const other: PdfSection = {
    title: pickLocalized('Autres vaccinations', 'Other vaccinations'),
    lines: [],
    rows: others.map(({ name: vaccine, dose, on, center }) => [
      [vaccine, dose].filter(Boolean).join(' '),
      format.date(on),
      center ?? '',
    ]),
    firstRowIsPlain: true,
  };
  return {
    title,
    introLines: [
      line(pickLocalized('Nom', 'Name'), name),
      ...born,
      ...(schedule ? [line(calendar, `${schedule.name} (${schedule.version}) — ${schedule.source}`)] : []),
      line(pickLocalized('Générée le', 'Generated on'), format.dateTime(localNow())),
    ],
    sections: others.length > 0 ? [planned, other] : [planned],
    // The sheets of twins are printed one after the other.
    footerLabel: [`Tuvela RDC — ${title}`, name, ...born].join(' — '),
  };
}

/** Unless she has left the page, and perhaps signed out, while it was made. */
export async function shareVaccinationRecordPdf(
  report: ReportContent,
  isWanted: () => boolean,
): Promise<void> {
  const file = await buildReportPdf(report);
  if (isWanted()) await handOutFile('tuvela-fiche-vaccinale.pdf', 'application/pdf', file);
}
