import { toAccountKind } from '../../core/account/account_kind_rules';
import { lazyPage } from '../../core/navigation/lazy_page';
import { type Route, route } from '../../core/navigation/route';

const roleSelection = lazyPage(async () => (await import('./role_selection_screen')).RoleSelectionScreen);
const signUpForm = lazyPage(async () => (await import('./sign_up_form_page')).SignUpFormPage);
const mistypedAddress = lazyPage(async () => (await import('./mistyped_address_page')).MistypedAddressPage);
const profileCompletion = lazyPage(
  async () => (await import('./registration/profile_completion_page')).ProfileCompletionPage,
);

export const signUpRoutes: Route[] = [
  route('/sign-up', () => roleSelection({})),
  route(
    '/sign-up/form',
    ({ query, extra }) =>
      typeof extra === 'string'
        ? mistypedAddress({ address: extra })
        : signUpForm({ kind: toAccountKind(query.get('kind')) }),
    '/sign-up',
  ),
  route('/onboarding/profile', () => profileCompletion({})),
];
