import type { ReactNode } from 'react';
import IcRoundBatteryChargingFull from '~icons/ic/round-battery-charging-full';
import IcRoundMyLocation from '~icons/ic/round-my-location';
import IcRoundNotificationsActive from '~icons/ic/round-notifications-active';
import IcRoundPhoneInTalk from '~icons/ic/round-phone-in-talk';
import IcRoundRestartAlt from '~icons/ic/round-restart-alt';
import IcRoundSignalCellularAlt from '~icons/ic/round-signal-cellular-alt';
import IcRoundVideocam from '~icons/ic/round-videocam';
import type { PickLocalized } from '../../core/text/language';
import type { ReliabilityItem } from './reliability_items';

export interface ReliabilityItemTexts {
  item: ReliabilityItem;
  icon: ReactNode;
  title: string;
  explanation: string;
}

/** In the order in which they are shown. */
export const describeReliabilityItems = (pickLocalized: PickLocalized): ReliabilityItemTexts[] => [
  {
    item: 'notifications',
    icon: <IcRoundNotificationsActive />,
    title: 'Notifications',
    explanation: pickLocalized(
      'Appels, messages, alertes et urgences affichés même application fermée.',
      'Calls, messages, alerts and emergencies shown even when the app is closed.',
    ),
  },
  {
    item: 'background',
    icon: <IcRoundBatteryChargingFull />,
    title: pickLocalized('Fonctionnement en arrière-plan', 'Run in the background'),
    explanation: pickLocalized(
      'Touchez « Autoriser » : le téléphone ne doit jamais mettre Tuvela en veille.',
      'Tap "Allow": the phone must never put Tuvela to sleep.',
    ),
  },
  {
    item: 'autostart',
    icon: <IcRoundRestartAlt />,
    title: pickLocalized('Démarrage automatique', 'Auto-start'),
    explanation: pickLocalized(
      "Dans la page qui s'ouvre, activez Tuvela, puis revenez et confirmez.",
      'On the page that opens, turn Tuvela on, then come back and confirm.',
    ),
  },
  {
    item: 'data',
    icon: <IcRoundSignalCellularAlt />,
    title: pickLocalized('Données en arrière-plan', 'Background data'),
    explanation: pickLocalized(
      "L'économiseur de données ne doit pas bloquer Tuvela.",
      'Data saver must not block Tuvela.',
    ),
  },
  {
    item: 'fullScreen',
    icon: <IcRoundPhoneInTalk />,
    title: pickLocalized('Appels en plein écran', 'Full-screen calls'),
    explanation: pickLocalized(
      'Pour décrocher directement, même téléphone verrouillé.',
      'To answer directly, even with the phone locked.',
    ),
  },
  {
    item: 'micCamera',
    icon: <IcRoundVideocam />,
    title: pickLocalized('Micro et caméra', 'Microphone and camera'),
    explanation: pickLocalized(
      'Appels et consultations audio et vidéo.',
      'Audio and video calls and consultations.',
    ),
  },
  {
    item: 'location',
    icon: <IcRoundMyLocation />,
    title: pickLocalized('Position', 'Location'),
    explanation: pickLocalized(
      "Envoyer votre position aux secours en cas d'urgence.",
      'Send your location to responders in an emergency.',
    ),
  },
];

/** How somebody allows by hand what the browser no longer asks her; no page can open its settings. */
export function describeManualSteps(
  pickLocalized: PickLocalized,
  item: ReliabilityItem,
  isInstalled: boolean,
): string | null {
  if (item !== 'notifications' && item !== 'micCamera' && item !== 'location') return null;
  if (!isInstalled) {
    return pickLocalized(
      "Toujours désactivé ? Touchez l'icône à gauche de l'adresse du site, puis « Autorisations », et autorisez cet élément. Si rien n'y fait, ouvrez Tuvela dans Chrome, hors navigation privée.",
      'Still off? Tap the icon to the left of the site address, then “Permissions”, and allow this item. If nothing helps, open Tuvela in Chrome, outside private browsing.',
    );
  }
  return item === 'notifications'
    ? pickLocalized(
        'Toujours désactivé ? Dans les paramètres du téléphone, ouvrez « Applications », « Tuvela », « Notifications », et autorisez-les.',
        'Still off? In the phone settings, open “Apps”, “Tuvela”, “Notifications”, and allow them.',
      )
    : pickLocalized(
        "Toujours désactivé ? Dans Chrome, touchez ⋮, « Paramètres », « Paramètres des sites », « Tous les sites », puis l'adresse de Tuvela, et autorisez cet élément.",
        'Still off? In Chrome, tap ⋮, “Settings”, “Site settings”, “All sites”, then Tuvela’s address, and allow this item.',
      );
}
