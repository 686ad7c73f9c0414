import type { Organisation } from '../account/provider_tables';
import type { Caller } from '../engine/caller';
import type { Tables } from '../tables';
import { mustDecideFor } from './may_decide';

type Kind = Pick<Organisation, 'type'>;

export const isInsurer = ({ type }: Kind): boolean => type === 'INSURANCE' || type === 'MUTUAL';

/** Insurers and mutuals need a second factor for whatever they do, care providers don't. */
export function mustSpeakFor(caller: Caller, tables: Tables, organisationId: string): Readonly<Organisation> {
  caller.mustManage(organisationId);
  const organisation = tables.organisations.mustGet(organisationId);
  if (isInsurer(organisation)) mustDecideFor(caller, organisationId);
  caller.must(organisation.status === 'VERIFIED');
  return organisation;
}

/** For what insurers alone do. */
export function mustInsureFor(caller: Caller, tables: Tables, organisationId: string): void {
  caller.must(isInsurer(mustSpeakFor(caller, tables, organisationId)));
}
