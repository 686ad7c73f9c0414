import type { ReactNode } from 'react';
import IcOutlineEventNote from '~icons/ic/outline-event-note';
import IcOutlineHome from '~icons/ic/outline-home';
import IcRoundChatBubble from '~icons/ic/round-chat-bubble';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundEventNote from '~icons/ic/round-event-note';
import IcRoundHome from '~icons/ic/round-home';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundPersonOutline from '~icons/ic/round-person-outline';
import { goTo } from '../core/navigation/page_stack';
import { usePickLocalized } from '../core/text/language';
import styles from './app_tab_shell.module.css';

const tabs = [
  { root: '/', french: 'Accueil', english: 'Home', icon: IcOutlineHome, selectedIcon: IcRoundHome },
  {
    root: '/appointments',
    french: 'Rendez-vous',
    english: 'Appointments',
    icon: IcOutlineEventNote,
    selectedIcon: IcRoundEventNote,
  },
  {
    root: '/connect',
    french: 'Messages',
    english: 'Messages',
    icon: IcRoundChatBubbleOutline,
    selectedIcon: IcRoundChatBubble,
  },
  {
    root: '/profile',
    french: 'Profil',
    english: 'Profile',
    icon: IcRoundPersonOutline,
    selectedIcon: IcRoundPerson,
  },
];

export const isTabRoot = (path: string): boolean => tabs.some((tab) => tab.root === path);

/** The frame of the four pages between which the bar at the bottom changes. */
export function AppTabShell({ location, children }: { location: string; children: ReactNode }) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <div className={styles.tab}>{children}</div>
      <nav className={styles.bar}>
        {tabs.map(({ root, french, english, icon: Icon, selectedIcon: SelectedIcon }) => {
          const isSelected = root === location;
          return (
            <button
              key={root}
              type="button"
              className={styles.destination}
              aria-current={isSelected ? 'page' : undefined}
              onClick={() => goTo(root)}
            >
              <span className={styles.icon} aria-hidden="true">
                {isSelected ? <SelectedIcon /> : <Icon />}
              </span>
              {pickLocalized(french, english)}
            </button>
          );
        })}
      </nav>
    </>
  );
}
