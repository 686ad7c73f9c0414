import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineAssignment from '~icons/ic/outline-assignment';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineBluetooth from '~icons/ic/outline-bluetooth';
import IcOutlineFamilyRestroom from '~icons/ic/outline-family-restroom';
import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcOutlineHourglassTop from '~icons/ic/outline-hourglass-top';
import IcOutlineNotifications from '~icons/ic/outline-notifications';
import IcOutlinePayments from '~icons/ic/outline-payments';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlinePrivacyTip from '~icons/ic/outline-privacy-tip';
import IcOutlineReport from '~icons/ic/outline-report';
import IcOutlineSecurity from '~icons/ic/outline-security';
import IcOutlineWork from '~icons/ic/outline-work';
import IcRoundAccountBalanceWallet from '~icons/ic/round-account-balance-wallet';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundDarkMode from '~icons/ic/round-dark-mode';
import IcRoundLanguage from '~icons/ic/round-language';
import IcRoundLightMode from '~icons/ic/round-light-mode';
import IcRoundLogout from '~icons/ic/round-logout';
import IcRoundQrCode from '~icons/ic/round-qr-code';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { hasOrganisationType } from '../../../contract/account';
import { identityStatusColor, identityStatusLabel } from '../../core/account/identity_status';
import { type IdentityStatus, useOnboardingState } from '../../core/account/onboarding';
import { hasProfessionalSpace, workspaceAccessProvider } from '../../core/account/workspace_access';
import { push } from '../../core/navigation/page_stack';
import type { PageLocation } from '../../core/navigation/paths';
import { ThemeModeController, themeModeProvider } from '../../core/platform/theme';
import { LocaleController, useLanguage, usePickLocalized } from '../../core/text/language';
import type { Tone } from '../../core/text/tone';
import { TonedText } from '../../core/ui/facts/toned_text';
import { SelectField } from '../../core/ui/fields/select_field';
import { SwitchRow } from '../../core/ui/fields/switch_row';
import { Card } from '../../core/ui/lists/card';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ListRow } from '../../core/ui/lists/list_row';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { askToSignOut } from '../access/ask_to_sign_out';
import { ProfileHeader } from './profile_header';

/** Who is signed in, and the way to everything that is personal. */
export function ProfileTab() {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized('Profil', 'Profile')} wide>
      <CardColumns>
        <ProfileHeader />
        <Card>
          <PersonalPages />
          <HealthPages />
        </Card>
        <Settings />
        <OtherSpaces />
        <Card>
          <ListRow
            leading={<IcRoundLogout />}
            tone="red"
            title={<TonedText tone="red">{pickLocalized('Se déconnecter', 'Sign out')}</TonedText>}
            onPress={() => void askToSignOut()}
          />
        </Card>
      </CardColumns>
    </SimplePage>
  );
}

interface MenuRowProps {
  icon: ReactNode;
  title: ReactNode;
  subtitle?: string;
  to: PageLocation;
  tone?: Tone;
}

const MenuRow = ({ icon, title, subtitle, to, tone = 'blue' }: MenuRowProps) => (
  <ListRow
    leading={icon}
    tone={tone}
    title={title}
    subtitle={subtitle}
    trailing={<IcRoundChevronRight aria-hidden="true" />}
    onPress={() => push(to)}
  />
);

const identityIcons: Partial<Record<IdentityStatus, ReactNode>> = {
  verified: <IcRoundVerifiedUser />,
  submitted: <IcOutlineHourglassTop />,
  toConfirm: <IcOutlineHourglassTop />,
  notSubmitted: <IcOutlineBadge />,
};

function PersonalPages() {
  const pickLocalized = usePickLocalized();
  const onboarding = useOnboardingState();
  const isPatient = onboarding?.accountKind === 'PATIENT';
  return (
    <>
      {onboarding && (
        <MenuRow
          icon={identityIcons[onboarding.identityStatus] ?? <IcOutlineReport />}
          tone={identityStatusColor(onboarding.identityStatus)}
          title={
            <TonedText tone={identityStatusColor(onboarding.identityStatus)}>
              {pickLocalized('Mon identité', 'My identity')}
            </TonedText>
          }
          subtitle={identityStatusLabel(pickLocalized, onboarding.identityStatus)}
          to="/identity"
        />
      )}
      <MenuRow
        icon={<IcOutlineSecurity />}
        title={pickLocalized('Identité et sécurité du compte', 'Identity and account security')}
        subtitle={pickLocalized(
          'Téléphone vérifié, pièces, rôles, récupération',
          'Phone verification, documents, roles, recovery',
        )}
        to="/identity/account"
      />
      <MenuRow
        icon={<IcOutlinePerson />}
        title={pickLocalized('Informations personnelles', 'Personal information')}
        subtitle={pickLocalized('Téléphone, adresse, personne à contacter', 'Phone, address, contact person')}
        to="/personal-info"
      />
      {onboarding && !isPatient && (
        <>
          <MenuRow
            icon={<IcRoundAccountBalanceWallet />}
            title={pickLocalized('Mes paiements (Kelapo)', 'My payments (Kelapo)')}
            subtitle={pickLocalized(
              "Dossier, pièces, extension, entrées d'argent",
              'Dossier, documents, extension, money received',
            )}
            to="/payments/kelapo"
          />
          <MenuRow
            icon={<IcOutlineAssignment />}
            title={
              hasOrganisationType(onboarding.accountKind ?? '')
                ? pickLocalized('Dossier de la structure', 'Facility file')
                : pickLocalized('Mon dossier professionnel', 'My professional file')
            }
            to="/application"
          />
        </>
      )}
    </>
  );
}

function HealthPages() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <MenuRow
        icon={<IcOutlineFolderShared />}
        title={pickLocalized('Mon dossier médical', 'My medical record')}
        to="/records"
      />
      <MenuRow
        icon={<IcOutlinePrivacyTip />}
        title={pickLocalized('Confidentialité et autorisations', 'Privacy and permissions')}
        subtitle={pickLocalized(
          'Ce que vous avez autorisé, à qui, et vos demandes',
          'What you authorised, to whom, and your requests',
        )}
        to="/records/privacy"
      />
      <MenuRow
        icon={<IcOutlineFamilyRestroom />}
        title={pickLocalized('Mes enfants', 'My children')}
        subtitle={pickLocalized(
          'Inscrire un enfant et gérer son dossier',
          'Register a child and manage their record',
        )}
        to="/family"
      />
      <MenuRow
        icon={<IcRoundQrCode />}
        title={pickLocalized('Carte médicale', 'Medical card')}
        subtitle={pickLocalized(
          'Carte et code QR à montrer aux soignants',
          'Card and QR code to show caregivers',
        )}
        to="/records/card"
      />
      <MenuRow
        icon={<IcOutlineSecurity />}
        title={pickLocalized('Sécurité du compte', 'Account security')}
        subtitle={pickLocalized('Double authentification', 'Two-factor authentication')}
        to="/mfa"
      />
    </>
  );
}

function Settings() {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const isDark = themeModeProvider(({ mode }) => mode === 'dark');
  const access = useQuery(workspaceAccessProvider).data;
  return (
    <Card>
      <SelectField
        label={pickLocalized('Langue / Language', 'Language / Langue')}
        icon={<IcRoundLanguage />}
        options={[
          { value: 'fr', label: 'Français' },
          { value: 'en', label: 'English' },
        ]}
        value={language}
        onChange={LocaleController.setLanguage}
      />
      <SwitchRow
        label={pickLocalized('Mode sombre', 'Dark mode')}
        icon={isDark ? <IcRoundDarkMode /> : <IcRoundLightMode />}
        checked={isDark}
        onChange={ThemeModeController.setDark}
      />
      <MenuRow icon={<IcOutlineNotifications />} title="Notifications" to="/notifications" />
      <MenuRow
        icon={<IcOutlineBluetooth />}
        title={pickLocalized('Mes appareils de mesure', 'My measuring devices')}
        to="/measurements/devices"
      />
      <MenuRow
        icon={<IcOutlinePayments />}
        title={pickLocalized('Abonnement et reçus', 'Subscription and receipts')}
        to="/billing"
      />
      {access && hasProfessionalSpace(access) && (
        <MenuRow
          icon={<IcOutlineBadge />}
          title={pickLocalized('Espace professionnel', 'Professional space')}
          to="/pro"
        />
      )}
    </Card>
  );
}

function OtherSpaces() {
  const pickLocalized = usePickLocalized();
  return (
    <Card>
      <MenuRow
        icon={<IcOutlineBadge />}
        title={pickLocalized('Mes déclarations (établissements)', 'My facility declarations')}
        subtitle={pickLocalized(
          "Rejoindre avec un code d'invitation, voir votre statut",
          'Join with an invitation code, see your status',
        )}
        to="/my-staff-declarations"
      />
      <MenuRow
        icon={<IcOutlineWork />}
        title={pickLocalized('Espace employeur', 'Employer space')}
        subtitle={pickLocalized(
          'Couverture santé du personnel (sans données médicales)',
          'Staff health coverage (no medical data)',
        )}
        to="/employer"
      />
      <MenuRow
        icon={<IcRoundSupportAgent />}
        title={pickLocalized('Aide et support', 'Help and support')}
        subtitle={pickLocalized("Questions fréquentes, contacter l'équipe", 'FAQ, contact the team')}
        to="/support"
      />
    </Card>
  );
}
