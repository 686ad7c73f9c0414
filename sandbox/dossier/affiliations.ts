import type { AffiliationProcedures, PositionParams } from '../../contract/dossier/affiliations';
import { askToConfirmWork, tellOfWork } from '../account/managers';
import type { Affiliation } from '../account/provider_tables';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { zoneLabel } from '../geo/zones';
import { searchFacilities } from '../reference/facility_search';
import type { Tables } from '../tables';

const stands = ({ status }: Readonly<Affiliation>): boolean => status === 'PENDING' || status === 'CONFIRMED';

const rowOf = ({ departments }: Tables, affiliation: Readonly<Affiliation>) => ({
  affiliation_id: affiliation.id,
  service: departments.get(affiliation.departmentId)?.name ?? affiliation.service ?? null,
  function_title: affiliation.functionTitle,
  status: affiliation.status,
  initiated_by: affiliation.initiatedBy,
});

function declare(
  { tables, clock }: World,
  declared: Pick<Affiliation, 'organisationId' | 'userId' | 'initiatedBy'>,
  { p_service: service, p_function: functionTitle }: PositionParams,
): boolean {
  const { organisationId, userId } = declared;
  const isLinked = tables.affiliations.find(
    (each) => each.organisationId === organisationId && each.userId === userId && stands(each),
  );
  if (isLinked) return false;
  const department = tables.departments.find(
    (each) => each.organisationId === organisationId && each.name.toLowerCase() === service?.toLowerCase(),
  );
  tables.affiliations.insert({
    ...declared,
    departmentId: department?.id ?? null,
    service,
    functionTitle,
    isManager: false,
    status: 'PENDING',
    createdAt: clock.now(),
  });
  return true;
}

export const affiliationProcedures: Implementation<AffiliationProcedures> = {
  my_affiliations(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const hers = tables.affiliations.where((each) => each.userId === userId);
    // What a facility has refused stays in sight until she asks it again.
    const isRefused = (each: Readonly<Affiliation>) =>
      each.status === 'DECLINED' &&
      each.initiatedBy === 'PROFESSIONAL' &&
      hers.findLast(({ organisationId }) => organisationId === each.organisationId) === each;
    return hers
      .filter((each) => stands(each) || isRefused(each))
      .map((each) => ({
        ...rowOf(tables, each),
        org_name: tables.organisations.get(each.organisationId)?.legalName ?? '',
      }));
  },

  org_staff({ p_org }, caller, tables) {
    caller.mustManage(p_org);
    return tables.affiliations
      .where((each) => each.organisationId === p_org && stands(each))
      .map((each) => ({
        ...rowOf(tables, each),
        full_name: tables.profiles.get(each.userId)?.fullName ?? null,
        license_number: tables.professionals.get(each.userId)?.licenseNumber ?? null,
      }));
  },

  answer_affiliation({ p_affiliation, p_accept }, caller, tables, world) {
    const { affiliations, staffEvents } = tables;
    const { id, userId, organisationId, status, initiatedBy, declarationId } =
      affiliations.mustGet(p_affiliation);
    if (initiatedBy === 'ORGANIZATION') caller.must(caller.userId === userId);
    else caller.mustManage(organisationId);
    const answer = p_accept ? 'CONFIRMED' : 'DECLINED';
    // Pressed twice, or asked again because the first answer was lost.
    if (status === answer) return null;
    caller.must(status === 'PENDING');
    affiliations.update(id, { status: answer });
    if (initiatedBy === 'PROFESSIONAL') {
      world.notify(userId, { category: 'AFFILIATION', titleKey: 'notifMyStaffDeclarationDecided' });
      return null;
    }
    if (declarationId) {
      const action = p_accept ? 'INVITATION_ACCEPTED' : 'INVITATION_DECLINED';
      staffEvents.insert({ declarationId, action, note: null, userId, at: world.clock.now() });
    }
    tellOfWork(
      world,
      organisationId,
      p_accept ? 'notifStaffInvitationAccepted' : 'notifStaffDeclarationDecided',
      declarationId ? { declaration_id: declarationId } : {},
    );
    return null;
  },

  declare_staff(
    { p_org: organisationId, p_license_number, p_profession, ...position },
    caller,
    tables,
    world,
  ) {
    caller.mustManage(organisationId);
    const number = p_license_number.trim().toLowerCase();
    const [found, ...others] = tables.professionals.where(
      ({ status, profession, licenseNumber }) =>
        status === 'VERIFIED' && profession === p_profession && licenseNumber?.toLowerCase() === number,
    );
    if (!found) return { ok: false, reason: 'PROFESSIONAL_NOT_FOUND' };
    if (others.length > 0) return { ok: false, reason: 'AMBIGUOUS_NUMBER' };
    const declared = { organisationId, userId: found.id, initiatedBy: 'ORGANIZATION' } as const;
    if (!declare(world, declared, position)) return { ok: false, reason: 'ALREADY_LINKED' };
    world.notify(found.id, { category: 'AFFILIATION', titleKey: 'notifAffiliationToConfirm' });
    return { ok: true };
  },

  search_organizations({ p_query }, caller, tables) {
    caller.mustBeSignedIn();
    return searchFacilities(tables, p_query).map(({ id, name, verified }) => ({
      org_id: id,
      legal_name: name,
      zone_label: zoneLabel(tables.organisations.get(id)?.zoneCode),
      verified,
    }));
  },

  declare_affiliation({ p_org, ...position }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    if (!tables.professionals.get(userId)) return { ok: false, reason: 'APPLICATION_NOT_STARTED' };
    const { id: organisationId } = tables.organisations.mustGet(p_org);
    const declared = { organisationId, userId, initiatedBy: 'PROFESSIONAL' } as const;
    if (!declare(world, declared, position)) return { ok: false, reason: 'ALREADY_LINKED' };
    askToConfirmWork(world, organisationId);
    return { ok: true };
  },
};
