import type { AccountKind } from '../../../contract/account';
import { toAccountKind } from '../../core/account/account_kind_rules';
import { unfinishedSignUp } from '../../core/form/unfinished_form';
import { useReadOnce } from '../../core/form/use_read_once';
import { currentVisit } from '../../core/navigation/browser_history';
import { goTo } from '../../core/navigation/page_stack';
import { WizardStateStore } from '../dossier/filing/wizard_state_store';
import { RegistrationDraftStore } from './registration/registration_draft';
import type { SentMail } from './sign_up';

/** What kind of account was asked for with an address on this phone. */
async function kindAskedFor(address: string): Promise<AccountKind | null> {
  if (await RegistrationDraftStore.load(address)) return 'PATIENT';
  const application = await WizardStateStore.load(address);
  return application && toAccountKind(String(application.kind));
}

/**
 * Takes somebody who sees only at sign-in that she mistyped her address back to where she can correct it. What she has
 * filled in still lies on this phone; elsewhere she begins anew.
 */
export function MistypedAddressPage({ address }: { address: string }) {
  useReadOnce(async () => {
    const kind = await kindAskedFor(address).catch(() => null);
    const sent: SentMail = { address, keepsFirstPassword: false };
    // On a full phone she begins anew too.
    if (kind) await unfinishedSignUp.save(`${currentVisit()} ${kind}`, { sent }).catch(() => {});
    goTo(kind ? `/sign-up/form?kind=${kind}` : '/sign-up');
    return true;
  });
  return null;
}
