import IcRoundAccountBalanceWallet from '~icons/ic/round-account-balance-wallet';
import IcRoundBadge from '~icons/ic/round-badge';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundChecklist from '~icons/ic/round-checklist';
import IcRoundDomain from '~icons/ic/round-domain';
import IcRoundEmergencyShare from '~icons/ic/round-emergency-share';
import IcRoundEventNote from '~icons/ic/round-event-note';
import IcRoundForum from '~icons/ic/round-forum';
import IcRoundGroups from '~icons/ic/round-groups';
import IcRoundGroups2 from '~icons/ic/round-groups-2';
import IcRoundHealthAndSafety from '~icons/ic/round-health-and-safety';
import IcRoundInsights from '~icons/ic/round-insights';
import IcRoundLocalHospital from '~icons/ic/round-local-hospital';
import IcRoundLocalPharmacy from '~icons/ic/round-local-pharmacy';
import IcRoundLocalShipping from '~icons/ic/round-local-shipping';
import IcRoundPersonAddAlt1 from '~icons/ic/round-person-add-alt-1';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import IcRoundReceiptLong from '~icons/ic/round-receipt-long';
import IcRoundSummarize from '~icons/ic/round-summarize';
import IcRoundTaskAlt from '~icons/ic/round-task-alt';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import IcRoundVideoCall from '~icons/ic/round-video-call';
import type { Desk } from '../../core/account/desks';
import type { WorkspaceDepartment } from '../../core/account/workspace_access';
import type { PageLocation } from '../../core/navigation/paths';
import type { Wording } from '../../core/text/wording';
import { roleBadgeStyle } from '../../features/dossier/professional/role_badge_style';
import type { ToolTile } from './tool_grid';

type Tool = Omit<ToolTile, 'tone'>;

const activityIcon = <IcRoundInsights />;

const tools = {
  balance: {
    label: ['Mon solde', 'My balance'],
    icon: <IcRoundAccountBalanceWallet />,
    opens: '/payments/balance',
  },
  connect: { label: ['Connect', 'Connect'], icon: <IcRoundForum />, opens: '/connect', countsUnread: true },
  reports: { label: ['Mes rapports', 'My reports'], icon: <IcRoundSummarize />, opens: '/pro-reports' },
  tasks: { label: ['Tâches et alertes', 'Tasks & alerts'], icon: <IcRoundTaskAlt />, opens: '/tasks' },
  transport: {
    label: ['Transport sanitaire', 'Transport'],
    icon: <IcRoundLocalShipping />,
    opens: '/transport',
  },
  activity: {
    label: ['Rapports et statistiques', 'Reports & statistics'],
    icon: activityIcon,
    opens: '/activity-reports',
  },
  medicalActivity: {
    label: ['Mon activité médicale', 'My medical activity'],
    icon: activityIcon,
    opens: '/activity-reports',
  },
  coverage: {
    label: ['Couverture santé', 'Health coverage'],
    icon: <IcRoundVerifiedUser />,
    opens: '/coverage',
  },
  facility: {
    label: ["Gestion de l'établissement", 'Facility management'],
    icon: <IcRoundDomain />,
    opens: '/facility',
  },
  teleconsult: {
    label: ['Téléconsultation', 'Teleconsultation'],
    icon: <IcRoundVideoCall />,
    opens: '/appointments',
  },
  readCard: {
    label: ['Lire une carte', 'Read a card'],
    icon: <IcRoundQrCodeScanner />,
    opens: '/pro/read-card',
  },
  conferences: {
    label: ['Concertation', 'Case conferences'],
    icon: <IcRoundGroups2 />,
    opens: '/case-conferences',
  },
  patients: { label: ['Mes patients', 'My patients'], icon: <IcRoundGroups />, opens: '/pro/patients' },
  women: {
    label: ['Femmes suivies', 'Women followed'],
    icon: <IcRoundPregnantWoman />,
    opens: '/pro/patients',
  },
  schedule: { label: ['Agenda', 'Schedule'], icon: <IcRoundEventNote />, opens: '/pro/agenda' },
  worklist: { label: ['File de travail', 'Worklist'], icon: <IcRoundChecklist />, opens: '/pro/worklist' },
  careTasks: { label: ['Soins à faire', 'Care tasks'], icon: <IcRoundChecklist />, opens: '/pro/worklist' },
  followRequests: {
    label: ['Demandes de suivi', 'Follow-up requests'],
    icon: <IcRoundPersonAddAlt1 />,
    opens: '/pro-follow-requests',
  },
  pharmacy: { label: ['Ordonnances', 'Prescriptions'], icon: <IcRoundReceiptLong />, opens: '/pro' },
  lab: { label: ['Analyses', 'Lab requests'], icon: <IcRoundBiotech />, opens: '/pro' },
  interventions: {
    label: ['Interventions', 'Interventions'],
    icon: <IcRoundEmergencyShare />,
    opens: '/pro/responder',
  },
  insurer: {
    label: ['Espace assureur', 'Insurer space'],
    icon: <IcRoundHealthAndSafety />,
    opens: '/insurer',
  },
  proSpace: { label: ['Espace pro', 'Pro space'], icon: <IcRoundBadge />, opens: '/pro' },
} satisfies Record<string, Tool>;

type ToolName = keyof typeof tools;

const toolsOfKinds = new Map<string, ToolName[]>([
  [
    'DOCTOR',
    [
      'patients',
      'teleconsult',
      'connect',
      'schedule',
      'worklist',
      'readCard',
      'followRequests',
      'conferences',
      'reports',
      'medicalActivity',
      'tasks',
      'transport',
    ],
  ],
  [
    'NURSE',
    [
      'patients',
      'careTasks',
      'connect',
      'teleconsult',
      'schedule',
      'readCard',
      'conferences',
      'reports',
      'activity',
      'tasks',
      'transport',
    ],
  ],
  [
    'MIDWIFE',
    [
      'women',
      'schedule',
      'connect',
      'teleconsult',
      'worklist',
      'readCard',
      'conferences',
      'reports',
      'activity',
      'tasks',
      'transport',
    ],
  ],
  ['HOSPITAL', ['facility', 'connect', 'activity', 'coverage', 'transport', 'readCard']],
  ['PHARMACY', ['pharmacy', 'connect', 'readCard', 'activity', 'coverage', 'facility']],
  ['LABORATORY', ['lab', 'connect', 'readCard', 'activity', 'coverage', 'facility']],
  ['AMBULANCE', ['transport', 'connect', 'activity']],
  ['PARAMEDIC', ['interventions', 'transport', 'connect', 'activity', 'tasks']],
  ['INSURANCE', ['insurer', 'coverage', 'connect']],
]);

/** For a kind of account that this version doesn't know yet. */
const toolsOfOthers = (hasProfessionalSpace: boolean): ToolName[] =>
  hasProfessionalSpace
    ? ['proSpace', 'connect', 'teleconsult', 'activity', 'tasks']
    : ['connect', 'teleconsult'];

/** The tools that stand on an organisation's own page; without one, its work begins in the professional space. */
const pagesOfOrganisation: { [Name in ToolName]?: (id: string) => PageLocation } = {
  pharmacy: (id) => `/pro/pharmacy/${id}`,
  lab: (id) => `/pro/lab/${id}`,
};

/** "My tools": what somebody of that kind works with, in the colour of the role. */
export function professionalToolTiles(
  kind: string,
  hasProfessionalSpace: boolean,
  organisationId: string | null,
): ToolTile[] {
  const { tone } = roleBadgeStyle(kind);
  const names: ToolName[] = ['balance', ...(toolsOfKinds.get(kind) ?? toolsOfOthers(hasProfessionalSpace))];
  return names.map((name) => {
    const tool: Tool = tools[name];
    const ownPage = pagesOfOrganisation[name];
    const opens = ownPage && organisationId ? ownPage(encodeURIComponent(organisationId)) : tool.opens;
    return { ...tool, tone, opens };
  });
}

/** For who runs a facility that has no account of its own. */
export const managerTiles = (kind: string): ToolTile[] =>
  [tools.coverage, tools.facility].map((tool: Tool) => ({ ...tool, tone: roleBadgeStyle(kind).tone }));

/** The pharmacies and laboratories in which she serves, for whoever has an account of her own. */
export const deskTiles = (kind: string, desks: readonly Desk[]): ToolTile[] =>
  desks.map(({ at, name, opens }) => {
    const word: Wording = at === 'pharmacy' ? ['Pharmacie', 'Pharmacy'] : ['Laboratoire', 'Laboratory'];
    return {
      label: desks.length === 1 ? word : [name, name],
      icon: at === 'pharmacy' ? <IcRoundLocalPharmacy /> : <IcRoundBiotech />,
      tone: roleBadgeStyle(kind).tone,
      opens,
    };
  });

/** The wards on which somebody works, where most of her day begins. */
export function wardTiles(kind: string, departments: readonly WorkspaceDepartment[]): ToolTile[] {
  const { tone } = roleBadgeStyle(kind);
  return departments.map(({ departmentId, name, orgName }) => {
    // Two hospitals may each have one of that name.
    const isNamedAlike = departments.some((each) => each.name === name && each.departmentId !== departmentId);
    const shown = isNamedAlike ? orgName : name;
    return {
      label: departments.length === 1 ? ['Mon service', 'My department'] : [shown, shown],
      icon: <IcRoundLocalHospital />,
      tone,
      opens: `/pro/department/${encodeURIComponent(departmentId)}`,
    };
  });
}
