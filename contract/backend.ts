import type { AccountSecurityProcedures } from './access/account_security';
import type { AccountProcedures, AccountRequests, IdentityTables } from './access/identity';
import type { FoundationProcedures } from './account';
import type { FacilityProcedures } from './application/organisation';
import type { ProDossierProcedures } from './application/professional';
import type { ConsultationProcedures, ConsultationTables } from './care_team';
import type { ConnectProcedures, ConnectTables } from './connect/notifications';
import type { GeoProcedures, GeoTables } from './geo';
import type { HelpProcedures, HelpTables } from './help';
import type { ShellProcedures } from './home';
import type { MeasurementTables } from './measurements';
import type { CoverageProcedures, CoverageTables } from './payments';
import type { AffiliationProcedures, AffiliationTables } from './pro_dossier/affiliations';
import type { ProfileProcedures, ProfileTables } from './profile';
import type { ReferenceProcedures, ReferenceRequests, ReferenceTables } from './reference';

/**
 * Everything that the application and the backend say to each other.
 * A new subsystem adds its own file here, and both sides must then honour it.
 */

/** The remote procedures of the schema "app", by name. */
export interface AppProcedures
  extends FoundationProcedures,
    ShellProcedures,
    AccountProcedures,
    AccountSecurityProcedures,
    ProfileProcedures,
    ConnectProcedures,
    GeoProcedures,
    HelpProcedures,
    ConsultationProcedures,
    CoverageProcedures,
    ProDossierProcedures,
    FacilityProcedures,
    AffiliationProcedures,
    ReferenceProcedures {}

/** The tables that can be read directly, by schema. */
export interface BackendTables {
  public: PublicTables;
  identity: IdentityTables;
}

interface PublicTables
  extends ProfileTables,
    ReferenceTables,
    ConnectTables,
    GeoTables,
    HelpTables,
    ConsultationTables,
    MeasurementTables,
    CoverageTables,
    AffiliationTables {}

/** The requests to the operator's HTTP API, by method and path; `{…}` stands for one part of the path. */
export interface ServiceRequests extends AccountRequests, ReferenceRequests {}

/** What a procedure takes; `undefined` when it takes nothing. */
export type ParamsOf<P> = P extends { params: infer Params } ? Params : undefined;
export type AnswerOf<P> = P extends { answer: infer Answer } ? Answer : never;
