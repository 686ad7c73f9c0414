import IcOutlineHealthAndSafety from '~icons/ic/outline-health-and-safety';
import IcRoundAccountBalanceWallet from '~icons/ic/round-account-balance-wallet';
import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundBadge from '~icons/ic/round-badge';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundCameraAlt from '~icons/ic/round-camera-alt';
import IcRoundFamilyRestroom from '~icons/ic/round-family-restroom';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundForum from '~icons/ic/round-forum';
import IcRoundHealthAndSafety from '~icons/ic/round-health-and-safety';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import IcRoundPayments from '~icons/ic/round-payments';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';
import IcRoundVideoCall from '~icons/ic/round-video-call';
import IcRoundWatch from '~icons/ic/round-watch';
import IcRoundWaterDrop from '~icons/ic/round-water-drop';
import { emergencyTile } from './emergency_tile';
import type { ToolTile } from './tool_grid';

const services: ToolTile[] = [
  emergencyTile,
  {
    label: ['Téléconsultation', 'Teleconsultation'],
    icon: <IcRoundVideoCall />,
    tone: 'teal',
    opens: '/appointments',
  },
  {
    label: ['Connect', 'Connect'],
    icon: <IcRoundForum />,
    tone: 'blue',
    opens: '/connect',
    countsUnread: true,
  },
  {
    label: ['Mon dossier médical', 'My medical record'],
    icon: <IcRoundFolderShared />,
    tone: 'navy',
    opens: '/records',
  },
  {
    label: ['Ordonnances', 'Prescriptions'],
    icon: <IcRoundReceiptLong />,
    tone: 'orange',
    opens: '/prescriptions',
  },
  {
    label: ['Suivi de cure', 'Treatment follow-up'],
    icon: <IcRoundMedication />,
    tone: 'blue',
    opens: '/medications',
  },
  { label: ['Résultats', 'Results'], icon: <IcRoundBiotech />, tone: 'violet', opens: '/results' },
  { label: ['Mesures', 'Readings'], icon: <IcRoundMonitorHeart />, tone: 'teal', opens: '/measurements' },
  { label: ['Smart Health', 'Smart Health'], icon: <IcRoundWatch />, tone: 'sky', opens: '/smart-health' },
  {
    label: ['Photos médicales', 'Medical photos'],
    icon: <IcRoundCameraAlt />,
    tone: 'brown',
    opens: '/photos',
  },
  {
    label: ['Assistant IA', 'AI assistant'],
    icon: <IcRoundAutoAwesome />,
    tone: 'blue',
    opens: '/assistant',
  },
  { label: ['Oncology', 'Oncology'], icon: <IcOutlineHealthAndSafety />, tone: 'pink', opens: '/oncology' },
];

const forWomen: ToolTile[] = [
  { label: ['Maternité', 'Maternity'], icon: <IcRoundPregnantWoman />, tone: 'pink', opens: '/maternity' },
  { label: ['Mon cycle', 'My cycle'], icon: <IcRoundWaterDrop />, tone: 'rose', opens: '/cycle' },
];

const account: ToolTile[] = [
  { label: ['Assurance', 'Insurance'], icon: <IcRoundHealthAndSafety />, tone: 'teal', opens: '/insurance' },
  { label: ['Paiements', 'Payments'], icon: <IcRoundPayments />, tone: 'navy', opens: '/billing' },
  {
    label: ['Mes enfants', 'My children'],
    icon: <IcRoundFamilyRestroom />,
    tone: 'purple',
    opens: '/family',
  },
];

const professional: ToolTile[] = [
  { label: ['Espace pro', 'Pro space'], icon: <IcRoundBadge />, tone: 'violet', opens: '/pro' },
  {
    label: ['Mon solde', 'My balance'],
    icon: <IcRoundAccountBalanceWallet />,
    tone: 'teal',
    opens: '/payments/balance',
  },
];

/** What a patient finds at home; nothing that isn't known of her adds anything. */
export const patientTiles = (sex: string | null | undefined, hasProfessionalSpace: boolean): ToolTile[] => [
  ...services,
  ...(sex === 'FEMALE' ? forWomen : []),
  ...account,
  ...(hasProfessionalSpace ? professional : []),
];
