import type { ReactNode } from 'react';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import IcRoundNotificationsActive from '~icons/ic/round-notifications-active';
import IcRoundShowChart from '~icons/ic/round-show-chart';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { push } from '../../core/navigation/page_stack';
import type { PageLocation } from '../../core/navigation/paths';
import type { Tone } from '../../core/text/tone';
import { useWording, type Wording } from '../../core/text/wording';
import { ListRow } from '../../core/ui/lists/list_row';

interface Tile {
  icon: ReactNode;
  tone: Tone;
  title: Wording;
  subtitle?: Wording;
  location: PageLocation;
}

/** These pages follow whom she acts for. */
const recordTiles: Tile[] = [
  {
    icon: <IcRoundNotificationsActive />,
    tone: 'orange',
    title: ['Alertes', 'Alerts'],
    location: '/measurements',
  },
  {
    icon: <IcRoundMonitorHeart />,
    tone: 'red',
    title: ['Signes vitaux et mesures', 'Vital signs and measurements'],
    subtitle: [
      'Température, poids, fréquence cardiaque, saturation…',
      'Temperature, weight, heart rate, oxygen saturation…',
    ],
    location: '/measurements',
  },
  {
    icon: <IcRoundShowChart />,
    tone: 'green',
    title: ['Courbes de croissance (OMS)', 'Growth charts (WHO)'],
    subtitle: ['Poids, taille, périmètre crânien, IMC', 'Weight, height, head circumference, BMI'],
    location: '/measurements',
  },
  {
    icon: <IcRoundMedication />,
    tone: 'teal',
    title: ['Traitements', 'Treatments'],
    subtitle: ['Médicaments prescrits et prises du jour', "Prescribed medicines and today's doses"],
    location: '/medications',
  },
  {
    icon: <IcRoundHistory />,
    tone: 'royal',
    title: ['Historique médical', 'Medical history'],
    subtitle: [
      'Vaccins, consultations, examens, hospitalisations',
      'Vaccines, consultations, tests, hospital stays',
    ],
    location: '/records/timeline',
  },
];

/** These are told whose they are. */
const appointmentTiles = (patientId: string): Tile[] => [
  {
    icon: <IcRoundEventAvailable />,
    tone: 'blue',
    title: ['Prendre rendez-vous', 'Book an appointment'],
    location: '/appointment-book',
  },
  {
    icon: <IcRoundVideocam />,
    tone: 'violet',
    title: 'Consultations',
    subtitle: ['Transcriptions, rapports et partages', 'Transcripts, reports and shares'],
    location: `/records/consultations?patient=${patientId}`,
  },
  {
    icon: <IcOutlineVisibility />,
    tone: 'grey',
    title: ['Qui a consulté quoi', 'Who viewed what'],
    location: `/records/consultations/history?patient=${patientId}`,
  },
  {
    icon: <IcOutlineShield />,
    tone: 'grey',
    title: ['Confidentialité et autorisations', 'Privacy and permissions'],
    location: `/records/privacy?patient=${patientId}`,
  },
];

function Tiles({ tiles }: { tiles: readonly Tile[] }) {
  const text = useWording();
  return tiles.map(({ icon, tone, title, subtitle, location }) => (
    <ListRow
      key={text(title)}
      leading={icon}
      tone={tone}
      title={text(title)}
      subtitle={subtitle && text(subtitle)}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => push(location)}
    />
  ));
}

export const RecordTiles = () => <Tiles tiles={recordTiles} />;
export const AppointmentTiles = ({ patientId }: { patientId: string }) => (
  <Tiles tiles={appointmentTiles(patientId)} />
);
