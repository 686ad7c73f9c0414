import { useState } from 'react';
import type { AccountKind } from '../../../contract/account';
import { accountKindDescription } from '../../core/account/account_kind_rules';
import { accountKindBadge, accountKindLabel } from '../../core/account/account_kinds';
import { unfinishedSignUp } from '../../core/form/unfinished_form';
import { useReadOnce } from '../../core/form/use_read_once';
import { isSending } from '../../core/navigation/back_guards';
import { currentVisit } from '../../core/navigation/browser_history';
import { usePage, useWhileOpen } from '../../core/navigation/page_context';
import { popOrGo, showStep } from '../../core/navigation/page_stack';
import { deleteForgottenPhotos } from '../../core/offline/forgotten_photos';
import { listOpen, tellOpen } from '../../core/platform/open_in_tabs';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import { TextButton } from '../../core/ui/buttons/text_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { IconTile } from '../../core/ui/lists/icon_tile';
import { askForRightAddress } from './address_correction';
import { ConfirmationSentView } from './confirmation_sent_view';
import type { SentMail } from './sign_up';
import styles from './sign_up_form_page.module.css';
import { signUpWizards } from './sign_up_wizards';

/** Whoever opens the form again at once must not get back what she has just given up. */
let forgetting: Promise<void> | null = null;

/** Opens an account of a kind: first its wizard, then word of the mail that confirms the address. */
export function SignUpFormPage({ kind }: { kind: AccountKind }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const owner = `${currentVisit()} ${kind}`;
  const kept = useReadOnce(async () => {
    await forgetting;
    const own = await unfinishedSignUp.load(owner);
    if (!own) await forgetUnfinished();
    return own;
  });
  const [mail, setMail] = useState<SentMail | null>(null);
  const sent = mail ?? (kept?.sent as SentMail | undefined);

  useWhileOpen(() => {
    const close = tellOpen(owner);
    return () => {
      close();
      forgetting = forgetUnfinished(owner);
    };
  });

  async function leave() {
    if (isSending()) return;
    const hasEntries = (await unfinishedSignUp.load(owner)) != null;
    const isSure =
      !hasEntries ||
      (await confirmAction({
        title: pickLocalized('Quitter cette inscription ?', 'Leave this sign-up?'),
        text: pickLocalized(
          'Ce que vous avez saisi sera effacé de ce téléphone.',
          'What you have entered will be removed from this phone.',
        ),
        confirmLabel: pickLocalized('Quitter', 'Leave'),
        danger: true,
      }));
    if (isSure) popOrGo(page, '/sign-up');
  }

  if (kept === undefined) return null;
  const tellWhereSent = (mail: SentMail) => {
    showStep(page, 0);
    setMail(mail);
    void unfinishedSignUp.save(owner, { sent: mail }).catch(() => {});
  };
  if (sent) {
    const correct = async () => {
      const right = await askForRightAddress({ kind, address: sent.address });
      if (right) tellWhereSent(right);
    };
    return <ConfirmationSentView key={sent.address} {...sent} onCorrect={correct} />;
  }
  return signUpWizards[kind]({
    kind,
    around: { above: <ChosenKind kind={kind} onChange={leave} /> },
    kept,
    onKeep: (entered) => unfinishedSignUp.save(owner, entered),
    onBack: leave,
    onSent: tellWhereSent,
  });
}

/**
 * Whoever opens the form next may be somebody else; only what is still being filled in in another tab stays. Best
 * effort: without its storage the phone has nothing to forget.
 */
async function forgetUnfinished(closed?: string): Promise<void> {
  try {
    const open = await listOpen();
    await unfinishedSignUp.clearAll((owner) => owner !== closed && open.includes(owner));
    await deleteForgottenPhotos();
  } catch {}
}

interface ChosenKindProps {
  kind: AccountKind;
  onChange: () => void;
}

function ChosenKind({ kind, onChange }: ChosenKindProps) {
  const pickLocalized = usePickLocalized();
  const { icon, tone } = accountKindBadge(kind);
  return (
    <div className={styles.kind} style={toneStyle(tone)}>
      <IconTile icon={icon} tone={tone} size={34} />
      <span>
        {kind === 'PATIENT'
          ? pickLocalized('Inscription : ', 'Signing up as: ') + accountKindLabel(pickLocalized, kind)
          : accountKindDescription(pickLocalized, kind)}
      </span>
      <TextButton label={pickLocalized('Changer', 'Change')} onPress={onChange} />
    </div>
  );
}
