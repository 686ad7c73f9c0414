import IcOutlineContactEmergency from '~icons/ic/outline-contact-emergency';
import IcOutlineCoronavirus from '~icons/ic/outline-coronavirus';
import IcOutlineFamilyRestroom from '~icons/ic/outline-family-restroom';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcOutlineWaterDrop from '~icons/ic/outline-water-drop';
import IcRoundFavorite from '~icons/ic/round-favorite';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { mayOpen, push, pushView } from '../../../core/navigation/page_stack';
import type { RecordOverview } from '../../../core/patient/record_overview';
import { usePickLocalized } from '../../../core/text/language';
import { keepUnits } from '../../../core/text/numbers';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { PageRow } from '../../../core/ui/lists/page_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { ConsultationsPanel } from '../../teleconsultation/consultations_panel';
import { GeneralInformation } from './general_information';
import { Insurance } from './insurance';
import styles from './overview_tab.module.css';
import { ProvenanceBadge } from './provenance_badge';
import { GrowingSection, Muted, RecordSummaryRow } from './record_section';
import { addEntry, hospitalStayDates } from './record_tabs';
import { hospitalStayEntry } from './reported_entries';

const covidTestDialog = lazyForm(async () => (await import('./covid_test_dialog')).CovidTestDialog);

interface SectionProps {
  overview: RecordOverview;
}

interface OverviewTabProps extends SectionProps {
  /** Shows another part of the record. */
  onShow: (tab: 'history' | 'allergies') => void;
}

/** The whole record at a glance. */
export function OverviewTab({ overview, onShow }: OverviewTabProps) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <GeneralInformation overview={overview} />
      {overview.sex === 'FEMALE' && <WomensHealth />}
      <ConsultationsPanel />
      <Insurance overview={overview} />
      <RecordSummaryRow
        icon={<IcRoundWarningAmber />}
        tone="red"
        title="Allergies"
        items={overview.allergies.map(({ substance }) => substance)}
        empty={pickLocalized('Aucune allergie déclarée', 'No allergy reported')}
        onPress={() => onShow('allergies')}
      />
      <RecordSummaryRow
        icon={<IcOutlineMonitorHeart />}
        tone="teal"
        title={pickLocalized('Maladies et affections', 'Conditions')}
        items={overview.conditions.map(({ label }) => label)}
        empty={pickLocalized('Aucune maladie déclarée', 'No condition reported')}
        onPress={() => onShow('history')}
      />
      <RecordSummaryRow
        icon={<IcRoundMedication />}
        tone="blue"
        title={pickLocalized('Traitements en cours', 'Current treatments')}
        items={overview.treatments.map(({ name, strength, dose }) =>
          // "500 mg 2 comprimés" is read as one amount.
          [[name, strength && keepUnits(strength)].filter(Boolean).join(' '), dose]
            .filter(Boolean)
            .join(' · '),
        )}
        empty={pickLocalized('Aucun traitement en cours', 'No current treatment')}
        onPress={mayOpen('/medications') ? () => push('/medications') : undefined}
      />
      <CovidTests overview={overview} />
      <HospitalStays overview={overview} onSeeAll={() => onShow('history')} />
      <ContactPerson overview={overview} />
      <PageRow
        leading={<IcOutlineFamilyRestroom />}
        title={pickLocalized('Dossier ouvert par mes parents', 'Record opened by my parents')}
        to="/claim-record"
      />
    </>
  );
}

function WomensHealth() {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard icon={<IcRoundFavorite />} title={pickLocalized('Santé de la femme', "Women's health")}>
      <PageRow
        leading={<IcOutlineWaterDrop />}
        title={pickLocalized('Mon cycle', 'My cycle')}
        subtitle={pickLocalized(
          'Règles, durée des cycles, prochaines règles estimées',
          'Periods, cycle length, estimated next period',
        )}
        to="/cycle"
      />
      <PageRow
        leading={<IcRoundPregnantWoman />}
        title={pickLocalized('Grossesse', 'Pregnancy')}
        subtitle={pickLocalized(
          'Suivi de grossesse, consultations prénatales, accouchement',
          'Pregnancy follow-up, prenatal visits, delivery',
        )}
        to="/maternity"
      />
    </SectionCard>
  );
}

function CovidTests({ overview: { covid_tests: tests } }: SectionProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const [last] = tests;
  const positive = tests.filter(({ result }) => result === 'POSITIVE');
  const stayed = (hospitalized: boolean | null) => {
    if (hospitalized == null) return '';
    return hospitalized
      ? pickLocalized(' — hospitalisé(e)', ' — hospitalised')
      : pickLocalized(' — non hospitalisé(e)', ' — not hospitalised');
  };
  return (
    <GrowingSection
      onAdd={() => void pushView(covidTestDialog({}), 'dialog')}
      icon={<IcOutlineCoronavirus />}
      title={pickLocalized('Tests COVID-19', 'COVID-19 tests')}
    >
      {!last && <Muted>{pickLocalized('Aucun test COVID enregistré.', 'No COVID test recorded.')}</Muted>}
      {last && (
        <div>
          <Muted>{pickLocalized('Dernier test', 'Last test')}</Muted>
          <p className={styles.result} style={toneStyle(last.result === 'POSITIVE' ? 'red' : 'teal')}>
            {last.result === 'POSITIVE'
              ? pickLocalized('Positif', 'Positive')
              : pickLocalized('Négatif', 'Negative')}
            {` — ${format.date(last.tested_on)}`}
          </p>
        </div>
      )}
      {positive.length > 0 && (
        <div>
          <Muted>{pickLocalized('Historique des tests positifs', 'Positive history')}</Muted>
          {positive.map(({ tested_on, hospitalized, facility }, index) => (
            <p key={index}>
              {`• ${format.date(tested_on)}${stayed(hospitalized)}${facility ? ` (${facility})` : ''}`}
            </p>
          ))}
        </div>
      )}
      {tests.length > 1 && (
        <Muted>{`${tests.length} ${pickLocalized('tests enregistrés', 'tests recorded')}`}</Muted>
      )}
    </GrowingSection>
  );
}

function HospitalStays({ overview, onSeeAll }: SectionProps & { onSeeAll: () => void }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { hospitalizations: stays } = overview;
  const [last] = stays;
  return (
    <GrowingSection
      onAdd={() => addEntry(hospitalStayEntry, overview)}
      icon={<IcOutlineLocalHospital />}
      title={pickLocalized('Hospitalisations', 'Hospital stays')}
    >
      {!last && (
        <Muted>{pickLocalized('Aucune hospitalisation déclarée', 'No hospital stay reported')}</Muted>
      )}
      {last && (
        <div>
          <Muted>{pickLocalized('Dernière hospitalisation', 'Last hospital stay')}</Muted>
          <strong>{last.reason}</strong>
          {last.facility && <p>{last.facility}</p>}
          <Muted>{hospitalStayDates(format, last)}</Muted>
          <ProvenanceBadge source={last.source} />
        </div>
      )}
      {stays.length > 1 && (
        <div>
          <TextButton
            label={`${pickLocalized('Tout voir', 'See all')} (${stays.length})`}
            onPress={onSeeAll}
          />
        </div>
      )}
    </GrowingSection>
  );
}

function ContactPerson({ overview: { emergency_contact: contact } }: SectionProps) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard
      icon={<IcOutlineContactEmergency />}
      title={pickLocalized('Personne à contacter', 'Contact person')}
    >
      {contact?.name ? (
        <div>
          <strong>{contact.name}</strong>
          {contact.phone && <p>{contact.phone}</p>}
          {contact.address && <Muted>{contact.address}</Muted>}
        </div>
      ) : (
        <Muted>{pickLocalized('Non renseignée', 'Not provided')}</Muted>
      )}
    </SectionCard>
  );
}
