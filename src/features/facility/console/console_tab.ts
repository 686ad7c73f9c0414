import type { Wording } from '../../../core/text/wording';

/** The tabs of the console, by what stands for them in its address. */
export const consoleTabs = {
  overview: ["Vue d'ensemble", 'Overview'],
  facility: ['Établissement', 'Facility'],
  documents: 'Documents',
  staff: ['Personnel', 'Staff'],
  trainees: ['Stagiaires', 'Trainees'],
  services: 'Services',
  beds: ['Lits', 'Beds'],
  stays: ['Séjours', 'Stays'],
  reports: ['Rapports', 'Reports'],
  settings: ['Paramètres', 'Settings'],
} as const satisfies Record<string, Wording>;

export type ConsoleTab = keyof typeof consoleTabs;

/** What every tab is about; it draws a `PageBody` of its own. */
export interface FacilityTabProps {
  facilityId: string;
}
