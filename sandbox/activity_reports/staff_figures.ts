import { renewalNotice, undecidedStaffStatuses } from '../../contract/facility/staff';
import type { World } from '../engine/world';
import { endsWithin, isRunning } from '../facility/staff/figures';
import { papersToVerify } from '../facility/staff/papers';
import type { StaffDeclaration } from '../facility/staff/tables';
import { nameOf } from '../facility/staff/who';
import type { Indicator } from './indicator';

const declarations =
  (isMeant: (declaration: Readonly<StaffDeclaration>, world: World) => boolean): Indicator['items'] =>
  (world, organisationId) =>
    world.tables.staffDeclarations
      .where((each) => each.organisationId === organisationId && isMeant(each, world))
      .map((each) => ({ at: each.statusSince, label: nameOf(each) }));

/** The same declarations as in the facility's register. */
export const staffFigures: Indicator[] = [
  {
    code: 'st_to_process',
    label: ['Déclarations de personnel à traiter', 'Staff declarations to process'],
    kind: 'action',
    scope: 'now',
    definition:
      'Déclarations en brouillon, à compléter, soumises, en vérification ou en attente de complément.',
    items: declarations(({ status }) => undecidedStaffStatuses.includes(status)),
  },
  {
    code: 'st_papers',
    label: ['Pièces du personnel à vérifier', 'Staff documents to verify'],
    kind: 'action',
    scope: 'now',
    definition: 'Pièces déposées pour une déclaration, pas encore vérifiées.',
    items: (world, organisationId) =>
      world.tables.staffDeclarations
        .where((each) => each.organisationId === organisationId)
        .flatMap((each) => papersToVerify(world, each))
        .map(({ label, uploadedAt }) => ({ at: uploadedAt, label })),
  },
  {
    code: 'st_approved',
    label: ['Personnel approuvé', 'Approved staff'],
    kind: 'validated',
    scope: 'now',
    definition: 'Déclarations approuvées (rattachement interne, ne vaut pas licence officielle).',
    items: declarations(({ status }) => status === 'APPROVED'),
  },
  {
    code: 'st_trainees',
    label: ['Stagiaires actifs', 'Active trainees'],
    kind: 'in_progress',
    scope: 'now',
    definition: 'Stagiaires, internes, résidents approuvés dont la période est en cours.',
    items: declarations((each, world) => each.inTraining && isRunning(world, each)),
  },
  {
    code: 'st_renewals',
    label: ['Rattachements à renouveler sous 30 jours', 'Affiliations to renew within 30 days'],
    kind: 'action',
    scope: 'now',
    definition: 'Personnel approuvé dont la date de fin tombe dans 30 jours, ou est passée.',
    items: declarations((each, world) => !each.inTraining && endsWithin(world, each, renewalNotice)),
  },
];
