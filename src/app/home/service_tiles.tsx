import IcRoundFavorite from '~icons/ic/round-favorite';
import IcRoundFolderShared from '~icons/ic/round-folder-shared';
import IcRoundNotifications from '~icons/ic/round-notifications';
import IcRoundPayments from '~icons/ic/round-payments';
import IcRoundShield from '~icons/ic/round-shield';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import { emergencyTile } from './emergency_tile';
import { enterPersonalSpace } from './personal_space';
import type { ToolTile } from './tool_grid';

/** What professionals and organisations use beside their work. Their own health needs a patient record first. */
export const serviceTiles = (hasPatientRecord: boolean): ToolTile[] => [
  emergencyTile,
  {
    label: ['Mon espace santé', 'My health space'],
    icon: <IcRoundFavorite />,
    tone: 'navy',
    opens: hasPatientRecord ? enterPersonalSpace : '/onboarding/profile',
  },
  {
    label: ['Mon dossier médical', 'My medical record'],
    icon: <IcRoundFolderShared />,
    tone: 'teal',
    opens: hasPatientRecord ? '/records' : '/onboarding/profile',
  },
  { label: ['Abonnement', 'Subscription'], icon: <IcRoundPayments />, tone: 'teal', opens: '/billing' },
  {
    label: ['Notifications', 'Notifications'],
    icon: <IcRoundNotifications />,
    tone: 'orange',
    opens: '/notifications',
  },
  {
    label: ['Sécurité du compte', 'Account security'],
    icon: <IcRoundShield />,
    tone: 'violet',
    opens: '/mfa',
  },
  {
    label: ['Aide et support', 'Help and support'],
    icon: <IcRoundSupportAgent />,
    tone: 'blue',
    opens: '/support',
  },
];
