import IcOutlineHistoryEdu from '~icons/ic/outline-history-edu';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcOutlineVaccines from '~icons/ic/outline-vaccines';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import type { RecordOverview } from '../../../core/patient/record_overview';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { type Format, useFormat } from '../../../core/text/use_format';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AddEntryDialog, type ReportedEntry } from './add_entry_dialog';
import { provenanceOf } from './provenance_badge';
import { GrowingSection, Muted, RecordEntryRow } from './record_section';
import { allergyCategories, historyCategories } from './record_words';
import { allergyEntry, conditionEntry, historyEntry, hospitalStayEntry } from './reported_entries';

/** What the patient adds to her own record stands in it once she has saved it. */
export const addEntry = <Table extends Questions, Row>(
  entry: ReportedEntry<Table, Row>,
  { patient_id }: RecordOverview,
): void => void pushView(<AddEntryDialog entry={entry} patientId={patient_id} />, 'dialog');

export const hospitalStayDates = (
  format: Format,
  { admitted_at, discharged_at }: RecordOverview['hospitalizations'][number],
): string => {
  const discharged = parseDateText(discharged_at);
  return format.date(admitted_at) + (discharged ? ` → ${format.date(discharged)}` : '');
};

const joined = (...parts: (string | null | false)[]): string => parts.filter(Boolean).join(' • ');

export function HistoryTab({ overview }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { conditions, history, hospitalizations, vaccinations } = overview;
  const since = (day: string | null) =>
    parseDateText(day) != null && `${pickLocalized('depuis', 'since')} ${format.date(day)}`;
  return (
    <>
      <GrowingSection
        onAdd={() => addEntry(conditionEntry, overview)}
        icon={<IcOutlineMonitorHeart />}
        title={pickLocalized('Maladies et affections', 'Conditions')}
      >
        {conditions.length === 0 && (
          <Muted>{pickLocalized('Aucune maladie déclarée', 'No condition reported')}</Muted>
        )}
        {conditions.map(({ label, since: day, source }, index) => (
          <RecordEntryRow key={index} title={label} subtitle={joined(since(day))} source={source} />
        ))}
      </GrowingSection>
      <GrowingSection
        onAdd={() => addEntry(historyEntry, overview)}
        icon={<IcOutlineHistoryEdu />}
        title={pickLocalized('Antécédents médicaux', 'Medical history')}
      >
        {history.length === 0 && (
          <Muted>{pickLocalized('Aucun antécédent déclaré', 'No history reported')}</Muted>
        )}
        {history.map(({ label, category, start, source }, index) => (
          <RecordEntryRow
            key={index}
            title={label}
            subtitle={joined(historyCategories.label(pickLocalized, category), since(start))}
            source={source}
          />
        ))}
      </GrowingSection>
      <GrowingSection
        onAdd={() => addEntry(hospitalStayEntry, overview)}
        icon={<IcOutlineLocalHospital />}
        title={pickLocalized('Hospitalisations', 'Hospital stays')}
      >
        {hospitalizations.length === 0 && (
          <Muted>{pickLocalized('Aucune hospitalisation déclarée', 'No hospital stay reported')}</Muted>
        )}
        {hospitalizations.map((stay, index) => (
          <RecordEntryRow
            key={index}
            title={stay.reason}
            subtitle={joined(stay.facility, hospitalStayDates(format, stay))}
            source={stay.source}
          />
        ))}
      </GrowingSection>
      <SectionCard icon={<IcOutlineVaccines />} title="Vaccinations">
        {vaccinations.length === 0 && (
          <Muted>{pickLocalized('Aucune vaccination enregistrée', 'No vaccination recorded')}</Muted>
        )}
        {vaccinations.map(({ name, dose, on, verification }, index) => (
          <RecordEntryRow
            key={index}
            title={[name, dose].filter(Boolean).join(' — ')}
            subtitle={format.date(on)}
            source={provenanceOf(verification, 'PATIENT_REPORTED')}
          />
        ))}
      </SectionCard>
    </>
  );
}

export function AllergiesTab({ overview }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <GrowingSection
        onAdd={() => addEntry(allergyEntry, overview)}
        icon={<IcRoundWarningAmber />}
        title="Allergies"
      >
        {overview.allergies.length === 0 && (
          <Muted>{pickLocalized('Aucune allergie déclarée', 'No allergy reported')}</Muted>
        )}
        {overview.allergies.map(({ substance, category, reaction, verification, source }, index) => (
          <RecordEntryRow
            key={index}
            title={substance}
            subtitle={joined(allergyCategories.label(pickLocalized, category), reaction)}
            source={provenanceOf(verification, source)}
          />
        ))}
      </GrowingSection>
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          'Ce que vous ajoutez est marqué « Déclaré par le patient ». Seul un soignant peut le confirmer.',
          'What you add is marked “Reported by the patient”. Only a clinician can confirm it.',
        )}
      </InfoNote>
    </>
  );
}
