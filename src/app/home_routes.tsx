import { toAccountKind } from '../core/account/account_kind_rules';
import { lazyPage } from '../core/navigation/lazy_page';
import { type Route, route } from '../core/navigation/route';

export const home = lazyPage(async () => (await import('./home/home_screen')).HomeScreen);
const roleSelection = lazyPage(
  async () => (await import('../features/sign_up/role_selection_screen')).RoleSelectionScreen,
);
const signUpForm = lazyPage(
  async () => (await import('../features/sign_up/sign_up_form_page')).SignUpFormPage,
);

export const homeRoutes: Route[] = [
  route('/', () => home({})),
  route('/sign-up', () => roleSelection({})),
  route('/sign-up/form', ({ query }) => signUpForm({ kind: toAccountKind(query.get('kind')) }), '/sign-up'),
];
