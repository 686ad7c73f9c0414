import type { AppProcedures, BackendTables, ServiceRequests } from '../contract/backend';
import type { Bucket } from '../contract/bucket';
import { access } from './access/access';
import { account } from './account/account';
import { activityReports } from './activity_reports/activity_reports';
import { appointments } from './appointments/appointments';
import { assistant } from './assistant/assistant';
import { calls } from './calls/calls';
import { careTeam } from './care_team/care_team';
import { connect } from './connect/connect';
import { coverage } from './coverage/coverage';
import { dossier } from './dossier/dossier';
import { emergency } from './emergency/emergency';
import type { Decision, Implementation, Inserts, Listing, Requests, Views } from './engine/implementation';
import { join } from './engine/join';
import type { BucketRules } from './engine/storage/bucket_rules';
import { atomically } from './engine/table';
import type { World } from './engine/world';
import { facility } from './facility/facility';
import { family } from './family/family';
import { geo } from './geo/geo';
import { help } from './help/help';
import { home } from './home/home';
import { laboratory } from './laboratory/laboratory';
import { maternity } from './maternity/maternity';
import { measurements } from './measurements/measurements';
import { oncology } from './oncology/oncology';
import { payments } from './payments/payments';
import { pharmacy } from './pharmacy/pharmacy';
import { photos } from './photos/photos';
import { privacy } from './privacy/privacy';
import { profile } from './profile/profile';
import { push } from './push/push';
import { record } from './record/record';
import { reference } from './reference/reference';
import { signUp } from './sign_up/sign_up';
import { teleconsultation } from './teleconsultation/teleconsultation';
import { transport } from './transport/transport';
import { workspace } from './workspace/workspace';

/** Every part of the backend. Their seeds are sown in this order: a later one builds on the rows of earlier ones. */
const capabilities = [
  account,
  access,
  signUp,
  profile,
  family,
  home,
  geo,
  reference,
  dossier,
  careTeam,
  appointments,
  assistant,
  measurements,
  record,
  photos,
  teleconsultation,
  payments,
  coverage,
  privacy,
  laboratory,
  help,
  push,
  connect,
  calls,
  emergency,
  transport,
  pharmacy,
  workspace,
  facility,
  oncology,
  maternity,
  activityReports,
] as const;

type Capability = (typeof capabilities)[number];
/** What the capabilities hold under a name. */
type Held<Part extends string> = Capability extends infer Each
  ? Each extends Record<Part, infer Content>
    ? Content
    : never
  : never;

const held = <Part extends string>(part: Part): Held<Part>[] =>
  capabilities.flatMap((capability) =>
    part in capability ? [(capability as Record<Part, Held<Part>>)[part]] : [],
  );

export const procedures: Implementation<AppProcedures> = join(held('procedures').flat());

export const views: { [Schema in keyof BackendTables]: Views<BackendTables[Schema]> } = {
  public: join(held('views').flat()),
  identity: join(held('identityViews').flat()),
};

export const inserts: { [Schema in keyof BackendTables]: Inserts<BackendTables[Schema]> } = {
  public: join(held('inserts').flat()),
  identity: {},
};

export const requests: Requests<ServiceRequests> = join(held('requests').flat());

/** By the name under which a decision is sent: POST /operator/verify_identity with its "subject". */
export const decisions: Record<string, Decision> = join(held('decisions').flat());

/** By the name under which its rows are read: GET /operator/transcript_sounds. */
export const listings: Record<string, Listing> = join(held('listings').flat());

export const buckets: Record<Bucket, BucketRules> = join(held('buckets').flat());

export { createProfile as welcome } from './account/new_profile';
export { pushNews as announce } from './push/pushes';

/** What happens by itself, once a minute. What fails in one doesn't keep the others from going on. */
export function goOn(world: World): void {
  for (const routine of held('routines').flat()) {
    try {
      atomically(() => routine(world));
    } catch (failure) {
      console.error(failure);
    }
  }
}

export function sowSeeds(world: World): void {
  for (const sow of held('seeds').flat()) sow(world);
}
