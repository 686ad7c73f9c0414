import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const myChildren = lazyPage(async () => (await import('./my_children_page')).MyChildrenPage);
const registerChild = lazyPage(async () => (await import('./register_child_page')).RegisterChildPage);
export const childPage = lazyPage(async () => (await import('./child_page')).ChildPage);
const claimRecord = lazyPage(async () => (await import('./claim_record_page')).ClaimRecordPage);

export const familyRoutes: Route[] = [
  route('/family', () => myChildren({})),
  route('/family/add', ({ query }) => registerChild({ refusedId: query.get('refused') }), '/family'),
  route('/family/:id', ({ params }) => childPage({ patientId: params.id }), '/family'),
  route('/claim-record', () => claimRecord({})),
];
