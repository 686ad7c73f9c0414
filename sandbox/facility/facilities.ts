import {
  type FacilityIdentityRow,
  type FacilityProcedures,
  type FacilityProfileField,
  hasConsole,
} from '../../contract/facility/facilities';
import type { Organisation } from '../account/provider_tables';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { zones, zonesAbove } from '../geo/zones';
import { dashboardOf } from './dashboard';

/** What was told in the application and what its managers have changed since then are the same. */
export function identityOf(organisation: Readonly<Organisation>): FacilityIdentityRow {
  const { id, details, zoneCode } = organisation;
  const told = (name: FacilityProfileField): string | null => String(details[name] ?? '') || null;
  const zone = zones.get(zoneCode ?? '');
  const province = zone && [zone, ...zonesAbove(zone)].find(({ level }) => level === 'PROVINCE');
  return {
    name: organisation.legalName,
    internal_code: `ETS-${id.slice(0, 8).toUpperCase()}`,
    status: organisation.status,
    legal_name: organisation.legalName,
    type: organisation.type,
    registration_number: organisation.registrationNumber,
    created_at: organisation.createdAt,
    trade_name: told('trade_name'),
    address: organisation.address,
    province: told('province') ?? province?.name ?? null,
    city: told('city') ?? zone?.name ?? null,
    phone: organisation.phone,
    email: told('email'),
    opening_hours: told('opening_hours'),
    operational_info: told('operational_info'),
  };
}

export const facilityProcedures: Implementation<FacilityProcedures> = {
  my_managed_facilities(_params, caller, tables) {
    caller.mustBeSignedIn();
    return tables.organisations
      .where((organisation) => hasConsole(organisation) && caller.manages(organisation.id))
      .map(({ id, legalName }) => ({ id, name: legalName }));
  },

  facility_dashboard({ p_org }, caller, tables, world) {
    caller.mustManage(p_org);
    return { organization: identityOf(tables.organisations.mustGet(p_org)), ...dashboardOf(world, p_org) };
  },

  update_facility_profile({ p_org, p }, caller, { organisations }) {
    caller.mustManage(p_org);
    const { address, phone, ...told } = p;
    if (address === undefined || phone === undefined) throw new Refusal('FIELDS_MISSING');
    const { details } = organisations.mustGet(p_org);
    organisations.update(p_org, {
      address: address.trim() || null,
      phone: phone.trim() || null,
      details: { ...details, ...told },
    });
    return null;
  },
};
