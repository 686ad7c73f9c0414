import type { OrganisationType } from '../../contract/dossier/organisation';
import { paperNotice } from '../../contract/facility/documents';
import { documentBoard } from '../facility/documents';
import { hospitalFigures } from './hospital_figures';
import type { Indicator } from './indicator';
import { laboratoryFigures } from './laboratory_figures';
import { pharmacyFigures } from './pharmacy_figures';
import { staffFigures } from './staff_figures';
import { ambulanceFigures } from './transport_figures';

/** What every organisation with a console owes. */
const administrativeFigures: Indicator[] = [
  ...staffFigures,
  {
    code: 'd_missing',
    label: ['Pièces obligatoires manquantes', 'Missing mandatory documents'],
    kind: 'action',
    scope: 'now',
    definition: "Pièces exigées pour ce type d'établissement sans aucun dépôt.",
    items: (world, organisationId) =>
      documentBoard(world, organisationId)
        .filter(({ mandatory, state }) => mandatory && state === 'MISSING')
        .map(({ label_fr: label }) => ({ at: world.clock.now(), label })),
  },
  {
    code: 'x_to_validate',
    label: ['Exports à valider', 'Exports to validate'],
    kind: 'action',
    scope: 'now',
    definition: 'Documents générés pas encore validés par un responsable.',
    items: ({ tables }, organisationId) =>
      tables.facilityExports
        .where((each) => each.organisationId === organisationId && each.validatedAt === null)
        .map(({ kind, generatedAt }) => ({ at: generatedAt, label: kind })),
  },
  {
    code: 'd_to_renew',
    label: ['Pièces à renouveler ou expirées', 'Documents to renew or expired'],
    kind: 'late',
    scope: 'now',
    definition: `Pièces acceptées expirées ou expirant dans ${paperNotice} jours.`,
    items: (world, organisationId) =>
      documentBoard(world, organisationId)
        .filter(({ state }) => state === 'TO_RENEW' || state === 'EXPIRED')
        .map(({ label_fr: label, expires_on }) => ({ at: expires_on ?? world.clock.now(), label })),
  },
];

const hospital = [...hospitalFigures, ...administrativeFigures];
const laboratory = [...laboratoryFigures, ...administrativeFigures];

/** What an organisation's report counts. An insurer's work has no figures. */
export const organisationFigures: Record<OrganisationType, Indicator[]> = {
  HOSPITAL: hospital,
  CLINIC: hospital,
  HEALTH_CENTER: hospital,
  PHARMACY: [...pharmacyFigures, ...administrativeFigures],
  LABORATORY: laboratory,
  IMAGING_CENTER: laboratory,
  AMBULANCE_SERVICE: ambulanceFigures,
  INSURANCE: [],
  MUTUAL: [],
};
