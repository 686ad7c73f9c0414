import type { ComponentType, ReactNode } from 'react';
import IcOutlineEventNote from '~icons/ic/outline-event-note';
import IcOutlineHome from '~icons/ic/outline-home';
import IcRoundChatBubble from '~icons/ic/round-chat-bubble';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundEventNote from '~icons/ic/round-event-note';
import IcRoundHome from '~icons/ic/round-home';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundPersonOutline from '~icons/ic/round-person-outline';
import { goTo } from '../core/navigation/page_stack';
import type { PageLocation } from '../core/navigation/paths';
import { useWording, type Wording } from '../core/text/wording';
import styles from './app_tab_shell.module.css';

interface Tab {
  root: PageLocation;
  label: Wording;
  icon: ComponentType;
  selectedIcon: ComponentType;
}

const tabs: Tab[] = [
  { root: '/', label: ['Accueil', 'Home'], icon: IcOutlineHome, selectedIcon: IcRoundHome },
  {
    root: '/appointments',
    label: ['Rendez-vous', 'Appointments'],
    icon: IcOutlineEventNote,
    selectedIcon: IcRoundEventNote,
  },
  {
    root: '/connect',
    label: 'Messages',
    icon: IcRoundChatBubbleOutline,
    selectedIcon: IcRoundChatBubble,
  },
  {
    root: '/profile',
    label: ['Profil', 'Profile'],
    icon: IcRoundPersonOutline,
    selectedIcon: IcRoundPerson,
  },
];

export const isTabRoot = (path: string): boolean => tabs.some((tab) => tab.root === path);

/** The frame of the four pages between which the bar at the bottom changes. */
export function AppTabShell({ location, children }: { location: string; children: ReactNode }) {
  const text = useWording();
  return (
    <>
      <div className={styles.tab}>{children}</div>
      <nav className={styles.bar} data-bottom-bar>
        {tabs.map(({ root, label, icon: Icon, selectedIcon: SelectedIcon }) => {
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
              {text(label)}
            </button>
          );
        })}
      </nav>
    </>
  );
}
