import type { ReactNode } from 'react';
import IcOutlineCameraAlt from '~icons/ic/outline-camera-alt';
import IcOutlineThermostat from '~icons/ic/outline-thermostat';
import IcRoundAir from '~icons/ic/round-air';
import IcRoundBedtime from '~icons/ic/round-bedtime';
import IcRoundBluetooth from '~icons/ic/round-bluetooth';
import IcRoundDirectionsWalk from '~icons/ic/round-directions-walk';
import IcRoundFavoriteBorder from '~icons/ic/round-favorite-border';
import IcRoundInsights from '~icons/ic/round-insights';
import IcRoundPhonelinkSetup from '~icons/ic/round-phonelink-setup';
import IcRoundSummarize from '~icons/ic/round-summarize';
import IcRoundSwapHoriz from '~icons/ic/round-swap-horiz';
import type { Wording } from '../../../core/text/wording';
import type { MeasurementPages } from '../measurement_pages';

interface SmartModule {
  name: string;
  description: Wording;
  icon: ReactNode;
  /** The page that it leads to. */
  page: {
    [Name in keyof MeasurementPages]: MeasurementPages[Name] extends string ? Name : never;
  }[keyof MeasurementPages];
}

/** Everything that a phone can do for somebody's health, whatever this one has in it. */
export const smartModules: readonly SmartModule[] = [
  {
    name: 'Smart Heart',
    description: ['Pouls par la caméra (estimation)', 'Pulse by camera (estimate)'],
    icon: <IcRoundFavoriteBorder />,
    page: 'pulse',
  },
  {
    name: 'Smart Respiratory',
    description: ['Comptage respiratoire assisté', 'Assisted breath counting'],
    icon: <IcRoundAir />,
    page: 'breathing',
  },
  {
    name: 'Smart Temperature',
    description: ['Thermomètre et site de mesure', 'Thermometer and site'],
    icon: <IcOutlineThermostat />,
    page: 'temperature',
  },
  {
    name: 'Smart Vision',
    description: ['Peau, œil, plaie (mesure avec repère)', 'Skin, eye, wound (scaled measurement)'],
    icon: <IcOutlineCameraAlt />,
    page: 'wound',
  },
  {
    name: 'Smart Motion',
    description: ['Marche, équilibre, tremblements', 'Walk, balance, tremor'],
    icon: <IcRoundDirectionsWalk />,
    page: 'movement',
  },
  {
    name: 'Smart Sleep',
    description: ['Journal du sommeil', 'Sleep diary'],
    icon: <IcRoundBedtime />,
    page: 'sleep',
  },
  {
    name: 'Smart Devices',
    description: ['Appareils médicaux Bluetooth', 'Bluetooth medical devices'],
    icon: <IcRoundBluetooth />,
    page: 'devices',
  },
  {
    name: 'Health Connect',
    description: ["Importer les données d'autres applications", 'Import data from other apps'],
    icon: <IcRoundSwapHoriz />,
    page: 'importing',
  },
  {
    name: 'Smart AI Analysis',
    description: ['Tendances, données manquantes ou incohérentes', 'Trends, missing or inconsistent data'],
    icon: <IcRoundInsights />,
    page: 'analysis',
  },
  {
    name: 'Smart Health Reports',
    description: ['Rapport PDF, partage avec le médecin', 'PDF report, share with the doctor'],
    icon: <IcRoundSummarize />,
    page: 'report',
  },
  {
    name: 'Smart Sensor Detection',
    description: ['Capacités de ce téléphone', "This phone's capabilities"],
    icon: <IcRoundPhonelinkSetup />,
    page: 'phone',
  },
];
