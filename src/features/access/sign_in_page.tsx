import { type FormEvent, Suspense, useRef, useState } from 'react';
import IcOutlineEmail from '~icons/ic/outline-email';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcRoundChevronLeft from '~icons/ic/round-chevron-left';
import { sessionProvider } from '../../core/account/session';
import { loadDeviceSession, SessionNotifier } from '../../core/account/session_notifier';
import { initialiseBackend, readBackendClient } from '../../core/backend/backend';
import { updateUnderWay } from '../../core/errors/first_words';
import { type ToldFailure, tellFailure } from '../../core/errors/tell_failure';
import { lateView } from '../../core/navigation/late_view';
import { goTo } from '../../core/navigation/page_stack';
import { askFilesAgain, isUpdateUnderWay } from '../../core/platform/late_files';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { BrandLogoMark } from '../../core/ui/brand/brand_logo_mark';
import { BrandWordmark } from '../../core/ui/brand/brand_wordmark';
import { LanguageSwitch } from '../../core/ui/brand/language_switch';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { InfoNote } from '../../core/ui/facts/info_note';
import { PasswordField } from '../../core/ui/fields/password_field';
import { SegmentedPages } from '../../core/ui/fields/segmented_choice';
import { TextField } from '../../core/ui/fields/text_field';
import { MailLinkNotice } from './mail_link_notice';
import { ForgottenPasswordButton } from './password/forgotten_password_button';
import styles from './sign_in_page.module.css';
import { signOutNoticeText } from './sign_out_notice';
import { forgetTypedAddress, keepTypedAddress, readTypedAddress } from './typed_address';

const AfterSignOut = lateView(async () => (await import('./after_sign_out')).AfterSignOut);
const UnconfirmedAddress = lateView(async () => (await import('./unconfirmed_address')).UnconfirmedAddress);

/** The page closes while the device is being registered. When that fails, the address is still there. */
let triedEmail = '';

interface SignInPageProps {
  /** The address that is known already, such as that of a new account. */
  email?: string;
}

export function SignInPage({ email }: SignInPageProps) {
  const pickLocalized = usePickLocalized();
  return (
    <main className={styles.page}>
      <div className={styles.content}>
        <header className={styles.header}>
          <TextButton
            label={pickLocalized('Retour', 'Back')}
            icon={<IcRoundChevronLeft />}
            onPress={() => {
              forgetTypedAddress();
              goTo('/welcome');
            }}
          />
          <BrandLogoMark size={92} />
          <BrandWordmark />
        </header>
        <SegmentedPages
          pages={[
            { label: pickLocalized('Se connecter', 'Sign in') },
            { label: pickLocalized("S'inscrire", 'Sign up'), location: '/sign-up' },
          ]}
        />
        <MailLinkNotice />
        <SignInForm knownEmail={email} />
        <InfoNote icon={<IcOutlineShield />} tone="blue">
          {pickLocalized(
            'Vos données sont protégées et restent confidentielles.',
            'Your data is protected and kept confidential.',
          )}
        </InfoNote>
        <LanguageSwitch />
      </div>
    </main>
  );
}

const loadAhead = () => void Promise.all([initialiseBackend(), loadDeviceSession()]).catch(() => {});

function SignInForm({ knownEmail }: { knownEmail?: string }) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const session = sessionProvider();
  const form = useRef<HTMLFormElement>(null);
  const [isBusy, setBusy] = useState(false);
  const [ownError, setOwnError] = useState<ToldFailure | null>(null);
  const [invalid, setInvalid] = useState({ email: false, password: false });

  const notice = signOutNoticeText(session.notice);
  const error = ownError ?? session.error;
  const isShutOut =
    session.notice === 'deviceRevoked' || [session.notice, error?.kind].includes('accountNotActive');

  async function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    const entered = new FormData(event.currentTarget);
    const email = String(entered.get('email'));
    const password = String(entered.get('password'));
    const missing = { email: !email.includes('@'), password: password === '' };
    setInvalid(missing);
    if (isBusy || missing.email || missing.password) return;

    setBusy(true);
    setOwnError(null);
    triedEmail = email;
    try {
      // Without these files no attempt can succeed.
      if (ownError) await askFilesAgain(readBackendClient, loadDeviceSession);
      await SessionNotifier.signIn(email, password);
      forgetTypedAddress();
    } catch (failure) {
      const isUpdating = await isUpdateUnderWay();
      setOwnError(
        isUpdating ? { kind: 'updateUnderWay', sentence: updateUnderWay } : await tellFailure(failure),
      );
    } finally {
      setBusy(false);
    }
  }

  return (
    // The fields stand without what signs in; it comes while they are filled in.
    <form
      ref={form}
      className={styles.form}
      onFocus={loadAhead}
      onInput={keepTypedAddress}
      onSubmit={submit}
      noValidate
    >
      {notice && <ErrorBanner message={notice} />}
      {error && <ErrorBanner message={wording(error.sentence)} />}
      <Suspense>
        {(notice || error?.kind === 'accountNotActive' || error?.kind === 'sessionExpired') && (
          <AfterSignOut isShutOut={isShutOut} />
        )}
        {error?.kind === 'emailNotConfirmed' && <UnconfirmedAddress email={triedEmail} />}
      </Suspense>
      <TextField
        name="email"
        type="email"
        defaultValue={knownEmail ?? (session.error ? triedEmail : readTypedAddress())}
        label={pickLocalized('Adresse e-mail', 'Email address')}
        hint="nom@exemple.cd"
        icon={<IcOutlineEmail />}
        autoComplete="username"
        autoCapitalize="none"
        spellCheck={false}
        error={
          invalid.email
            ? pickLocalized('Saisissez une adresse e-mail valide.', 'Enter a valid email address.')
            : null
        }
      />
      <PasswordField
        name="password"
        label={pickLocalized('Mot de passe', 'Password')}
        hint={pickLocalized('Votre mot de passe', 'Your password')}
        autoComplete="current-password"
        error={
          invalid.password ? pickLocalized('Ce champ est obligatoire.', 'This field is required.') : null
        }
      />
      <div className={styles.submit}>
        <PrimaryButton type="submit" label={pickLocalized('Se connecter', 'Sign in')} busy={isBusy} />
      </div>
      <div className={styles.signUp}>
        <span>{pickLocalized("Vous n'avez pas de compte ?", "Don't have an account?")}</span>
        <TextButton
          label={pickLocalized("S'inscrire", 'Sign up')}
          disabled={isBusy}
          onPress={() => goTo('/sign-up')}
        />
      </div>
      <ForgottenPasswordButton
        email={() => form.current?.querySelector<HTMLInputElement>('[name=email]')?.value}
      />
    </form>
  );
}
