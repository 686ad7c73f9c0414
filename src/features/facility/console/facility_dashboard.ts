import type {
  FacilityDashboard,
  FacilityIdentityRow,
  FacilityProfileField,
} from '../../../../contract/facility/facilities';
import { undecidedStaffStatuses } from '../../../../contract/facility/staff';
import { callAppRpc } from '../../../core/backend/backend';
import { requireJsonMap } from '../../../core/backend/json_map';
import type { Tone } from '../../../core/text/tone';
import type { Wording } from '../../../core/text/wording';
import type { ConsoleTab } from './console_tab';
import { facilityRead } from './facility_reads';

export const facilityDashboardProvider = (facilityId: string) =>
  facilityRead(facilityId, 'dashboard', async () =>
    requireJsonMap(await callAppRpc('facility_dashboard', { p_org: facilityId })),
  );

const hasServices = ({ services }: FacilityDashboard): boolean =>
  Object.values(services ?? {}).some((count) => Number(count) > 0);

const isForInpatients = ({ organization }: FacilityDashboard): boolean =>
  ['HOSPITAL', 'CLINIC', 'HEALTH_CENTER'].includes(organization?.type ?? '');

/** Whoever has just been let in sees nothing but zeros, and not where to begin. */
export const lacksServices = (dashboard: FacilityDashboard): boolean =>
  isForInpatients(dashboard) && !hasServices(dashboard);

export type FacilityProfile = Record<FacilityProfileField, string>;

/** What a facility's managers change themselves, as texts. */
export function profileOf(organisation: FacilityIdentityRow | null): FacilityProfile {
  const text = (name: FacilityProfileField) => organisation?.[name] ?? '';
  return {
    trade_name: text('trade_name'),
    address: text('address'),
    province: text('province'),
    city: text('city'),
    phone: text('phone'),
    email: text('email'),
    opening_hours: text('opening_hours'),
    operational_info: text('operational_info'),
  };
}

type Count = number | null | undefined;

export interface Indicator {
  label: Wording;
  /** What it is called where it doesn't stand among the others. */
  alone?: Wording;
  definition: Wording;
  value: (dashboard: FacilityDashboard) => Count | string;
  /** The tab whose rows it counts, with what is chosen there. */
  opens: { tab: ConsoleTab } & Record<string, string>;
  tone?: (value: Count | string) => Tone;
}

/** What isn't counted at all isn't 0; a status that is missing beside others is. */
const sumOf = (counts: Record<string, Count> | null | undefined, statuses: readonly string[]): Count =>
  counts && statuses.reduce((sum, status) => sum + (counts[status] ?? 0), 0);

const everybody = { tab: 'staff', staff: 'ALL', category: 'ALL' } as const;

const staffPapers: Indicator = {
  label: ['Pièces du personnel à vérifier', 'Staff documents to verify'],
  definition: [
    'Pièces déposées pour une déclaration, pas encore vérifiées.',
    'Documents uploaded for a declaration, not yet verified.',
  ],
  value: ({ documents }) => documents?.staff_to_verify,
  opens: { ...everybody, staff: 'PENDING' },
};

const declarations: Indicator = {
  label: ['Déclarations à traiter', 'Declarations to process'],
  definition: [
    'Déclarations en brouillon, à compléter, soumises, en vérification ou en attente de complément.',
    'Declarations in draft, to complete, submitted, under review or awaiting more information.',
  ],
  value: ({ declarations }) => sumOf(declarations, undecidedStaffStatuses),
  opens: everybody,
};

const plannedToday: Indicator = {
  label: ["Admissions planifiées aujourd'hui", 'Planned today'],
  alone: ["Admissions planifiées aujourd'hui", 'Admissions planned today'],
  definition: [
    "Admissions planifiées pour aujourd'hui, pas encore réalisées.",
    'Admissions planned for today, not yet done.',
  ],
  value: ({ stays }) => stays?.planned_today,
  opens: { tab: 'stays', stays: 'PLANNED' },
};

const toClose: Indicator = {
  label: ['Séjours à clôturer', 'Stays to close'],
  definition: [
    'Séjours terminés sans clôture administrative.',
    'Ended stays without administrative closure.',
  ],
  value: ({ stays }) => stays?.to_close,
  opens: { tab: 'stays', stays: 'TO_CLOSE' },
};

/** Somebody waits for these: a patient, or one of the staff. */
export const whatPeopleWaitFor: readonly Indicator[] = [plannedToday, toClose, declarations, staffPapers];

/** The same for every kind of facility. */
export const dashboardIndicators: readonly Indicator[] = [
  {
    label: ['Pièces obligatoires manquantes', 'Missing mandatory documents'],
    definition: [
      "Pièces exigées pour ce type d'établissement sans aucun dépôt.",
      'Required documents for this facility type with no upload.',
    ],
    value: ({ documents }) => documents?.missing,
    opens: { tab: 'documents' },
    tone: (value) => (Number(value) > 0 ? 'red' : 'navy'),
  },
  {
    label: ['À renouveler ou expirées', 'To renew or expired'],
    definition: [
      'Pièces acceptées expirées ou expirant dans 60 jours.',
      'Accepted documents expired or expiring within 60 days.',
    ],
    value: ({ documents }) => documents?.to_renew,
    opens: { tab: 'documents' },
  },
  staffPapers,
  declarations,
  {
    label: ['Personnel approuvé', 'Approved staff'],
    definition: [
      'Déclarations approuvées (rattachement interne, ne vaut pas licence officielle).',
      'Approved declarations (internal affiliation, not an official licence).',
    ],
    value: ({ declarations }) => sumOf(declarations, ['APPROVED']),
    opens: { ...everybody, staff: 'APPROVED' },
  },
  {
    label: ['Stagiaires actifs', 'Active trainees'],
    definition: [
      'Stagiaires, internes, résidents approuvés dont la période est en cours.',
      'Approved trainees, interns, residents within their period.',
    ],
    value: ({ trainees }) => trainees?.active,
    opens: { tab: 'trainees', trainees: 'APPROVED' },
  },
  {
    label: ['Fins de stage sous 14 j', 'Traineeships ending in 14 d'],
    definition: [
      'Stages approuvés se terminant dans les 14 jours.',
      'Approved traineeships ending within 14 days.',
    ],
    value: ({ trainees }) => trainees?.ending_14,
    opens: { tab: 'trainees', trainees: 'APPROVED' },
  },
  {
    label: ['Rattachements à renouveler (30 j)', 'Affiliations to renew (30 d)'],
    definition: [
      'Personnel approuvé dont la date de fin tombe dans 30 jours.',
      'Approved staff whose end date falls within 30 days.',
    ],
    value: ({ renewals_30 }) => renewals_30,
    opens: { ...everybody, staff: 'APPROVED' },
  },
  {
    label: ['Services actifs', 'Active services'],
    definition: ['Services déclarés au statut « actif ».', 'Declared services with status "active".'],
    value: ({ services }) => sumOf(services ?? {}, ['ACTIVE']),
    opens: { tab: 'services' },
  },
  {
    label: ['Services indisponibles', 'Services unavailable'],
    definition: [
      'Services fermés temporairement, en préparation ou indisponibles.',
      'Services temporarily closed, in preparation or unavailable.',
    ],
    value: ({ services }) => sumOf(services ?? {}, ['TEMPORARILY_CLOSED', 'IN_PREPARATION', 'UNAVAILABLE']),
    opens: { tab: 'services' },
  },
  {
    label: ['Hospitalisations en cours', 'Current stays'],
    definition: ['Séjours au statut « admis » à cet instant.', 'Stays with status "admitted" right now.'],
    value: ({ stays }) => stays?.current,
    opens: { tab: 'stays', stays: 'CURRENT' },
  },
  {
    label: ['Admissions du jour', 'Admissions today'],
    definition: [
      "Séjours commencés aujourd'hui (heure de Kinshasa).",
      'Stays started today (Kinshasa time).',
    ],
    value: ({ stays }) => stays?.admitted_today,
    opens: { tab: 'stays', stays: 'MONTH' },
  },
  {
    label: ['Sorties du jour', 'Discharges today'],
    definition: [
      "Sorties et départs contre avis enregistrés aujourd'hui.",
      'Discharges and departures against advice recorded today.',
    ],
    value: ({ stays }) => stays?.discharged_today,
    opens: { tab: 'stays', stays: 'MONTH' },
  },
  {
    label: ['Transferts du jour', 'Transfers today'],
    definition: [
      "Séjours terminés aujourd'hui par un transfert vers une autre structure.",
      'Stays ended today by a transfer to another facility.',
    ],
    value: ({ stays }) => stays?.transferred_today,
    opens: { tab: 'stays', stays: 'MONTH' },
  },
  plannedToday,
  toClose,
  {
    label: ['Lits disponibles', 'Beds available'],
    definition: [
      'Lits enregistrés, actifs, non occupés et au statut « disponible ».',
      'Registered active beds, not occupied, status "available".',
    ],
    value: ({ beds }) => beds?.available,
    opens: { tab: 'beds' },
    tone: () => 'teal',
  },
  {
    label: ['Lits occupés', 'Beds occupied'],
    definition: ['Lits avec une affectation en cours.', 'Beds with an active assignment.'],
    value: ({ beds }) => beds?.occupied,
    opens: { tab: 'beds' },
  },
  {
    label: ['Lits déclarés / opérationnels', 'Declared / operational beds'],
    definition: [
      'Déclarés : somme des capacités annoncées par service. Opérationnels : lits enregistrés qui ne sont pas indisponibles.',
      'Declared: sum of capacities announced per service. Operational: registered beds not unavailable.',
    ],
    value: ({ beds }) => `${beds?.declared ?? 0} / ${beds?.operational ?? 0}`,
    opens: { tab: 'beds' },
  },
  {
    label: ['Exports à valider', 'Exports to validate'],
    definition: [
      'Documents générés pas encore validés par un responsable.',
      'Generated documents not yet validated by a manager.',
    ],
    value: ({ exports_to_validate }) => exports_to_validate,
    opens: { tab: 'reports' },
  },
];
