import type { ReactNode } from 'react';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcOutlineVaccines from '~icons/ic/outline-vaccines';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundBolt from '~icons/ic/round-bolt';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import IcRoundShowChart from '~icons/ic/round-show-chart';
import IcRoundVideocam from '~icons/ic/round-videocam';
import IcRoundVolunteerActivism from '~icons/ic/round-volunteer-activism';
import { locationAbout } from '../../core/account/patient_location';
import { lazyPage } from '../../core/navigation/lazy_page';
import { push, pushView } from '../../core/navigation/page_stack';
import type { Tone } from '../../core/text/tone';
import { useWording, type Wording } from '../../core/text/wording';
import { ListRow } from '../../core/ui/lists/list_row';

const vaccinationRecord = lazyPage(
  async () => (await import('../record/vaccinations/vaccination_record_page')).VaccinationRecordPage,
);

export const openVaccinationRecord = (patientId: string, name: string) =>
  pushView(vaccinationRecord({ patientId, name, professionalMode: false }));

const growthChart = lazyPage(
  async () => (await import('../measurements/growth/growth_chart_screen')).GrowthChartScreen,
);

interface ChildTilesProps {
  patientId: string;
  name: string;
}

interface Tile {
  icon: ReactNode;
  tone: Tone;
  title: Wording;
  subtitle?: Wording;
  open: () => unknown;
}

/** Pages with a location of their own follow whom she acts for. */
const recordTiles = ({ patientId, name }: ChildTilesProps): Tile[] => [
  {
    icon: <IcRoundMonitorHeart />,
    tone: 'red',
    title: ['Signes vitaux et mesures', 'Vital signs and measurements'],
    subtitle: [
      'Température, poids, fréquence cardiaque, saturation…',
      'Temperature, weight, heart rate, oxygen saturation…',
    ],
    open: () => push(locationAbout('/measurements', patientId, name)),
  },
  {
    icon: <IcRoundShowChart />,
    tone: 'green',
    title: ['Courbes de croissance (OMS)', 'Growth charts (WHO)'],
    subtitle: ['Poids, taille, périmètre crânien, IMC', 'Weight, height, head circumference, BMI'],
    open: () => pushView(growthChart({ patientId, name })),
  },
  {
    icon: <IcOutlineVaccines />,
    tone: 'purple',
    title: ['Calendrier vaccinal', 'Vaccination schedule'],
    subtitle: [
      'Vaccins faits, à venir, en retard ; fiche vaccinale',
      'Done, upcoming, overdue; vaccination record',
    ],
    open: () => openVaccinationRecord(patientId, name),
  },
  {
    icon: <IcRoundMedication />,
    tone: 'teal',
    title: ['Traitements', 'Treatments'],
    subtitle: ['Médicaments prescrits et prises du jour', "Prescribed medicines and today's doses"],
    open: () => push(locationAbout('/medications', patientId, name)),
  },
  {
    icon: <IcRoundHistory />,
    tone: 'royal',
    title: ['Historique médical', 'Medical history'],
    subtitle: [
      'Vaccins, consultations, examens, hospitalisations',
      'Vaccines, consultations, tests, hospital stays',
    ],
    open: () => push(locationAbout('/records/timeline', patientId, name)),
  },
];

/** These are told whose they are. */
const appointmentTiles = ({ patientId, name }: ChildTilesProps): Tile[] => [
  {
    icon: <IcRoundEventAvailable />,
    tone: 'blue',
    title: ['Prendre rendez-vous', 'Book an appointment'],
    open: () => push(`/appointment-book?patient=${patientId}&acting`),
  },
  {
    icon: <IcRoundVideocam />,
    tone: 'violet',
    title: 'Consultations',
    subtitle: ['Transcriptions, rapports et partages', 'Transcripts, reports and shares'],
    open: () => push(locationAbout('/records/consultations', patientId, name)),
  },
  {
    icon: <IcOutlineVisibility />,
    tone: 'grey',
    title: ['Qui a consulté quoi', 'Who viewed what'],
    open: () => push(locationAbout('/records/consultations/history', patientId, name)),
  },
  {
    icon: <IcOutlineShield />,
    tone: 'grey',
    title: ['Confidentialité et autorisations', 'Privacy and permissions'],
    open: () => push(locationAbout('/records/privacy', patientId, name)),
  },
  {
    icon: <IcRoundBolt />,
    tone: 'orange',
    title: ['Consultation immédiate', 'Immediate consultation'],
    open: () => push(`/consult-now?patient=${patientId}&acting`),
  },
  // Few children need it, and nobody else has to read of cancer on the way to a fever.
  {
    icon: <IcRoundVolunteerActivism />,
    tone: 'pink',
    title: ['Traitement contre le cancer', 'Cancer treatment'],
    subtitle: [
      'Séances, et ce que le traitement fait à votre enfant',
      'Sessions, and what the treatment does to your child',
    ],
    open: () => push(locationAbout('/oncology/treatment', patientId, name)),
  },
];

function Tiles({ tiles }: { tiles: readonly Tile[] }) {
  const text = useWording();
  return tiles.map(({ icon, tone, title, subtitle, open }) => (
    <ListRow
      key={text(title)}
      leading={icon}
      tone={tone}
      title={text(title)}
      subtitle={subtitle && text(subtitle)}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={open}
    />
  ));
}

export const RecordTiles = (child: ChildTilesProps) => <Tiles tiles={recordTiles(child)} />;
export const AppointmentTiles = (child: ChildTilesProps) => <Tiles tiles={appointmentTiles(child)} />;
