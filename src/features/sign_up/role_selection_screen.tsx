import IcRoundChevronLeft from '~icons/ic/round-chevron-left';
import IcRoundPayments from '~icons/ic/round-payments';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import { accountKinds } from '../../../contract/account';
import { usePage } from '../../core/navigation/page_context';
import { popOrGo, push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { BrandHeader } from '../../core/ui/brand/brand_header';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { AccountKindPriceTile } from '../payments/account_kind_price_tile';
import styles from './role_selection_screen.module.css';

/** Where a newcomer says who she is, before the form that fits her opens. */
export function RoleSelectionScreen() {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  return (
    <main className={styles.page}>
      <div className={styles.content}>
        <header className={styles.header}>
          <TextButton
            label={pickLocalized('Retour', 'Back')}
            icon={<IcRoundChevronLeft />}
            onPress={() => popOrGo(page, '/sign-in')}
          />
          <BrandHeader tagline />
        </header>
        <h1 className={styles.title} tabIndex={-1}>
          {pickLocalized('Qui êtes-vous ?', 'Who are you?')}
        </h1>
        <p className={styles.purpose}>
          {pickLocalized(
            "Choisissez votre profil : le formulaire d'inscription s'adapte à votre choix.",
            'Choose your profile: the sign-up form adapts to your choice.',
          )}
        </p>
        <div className={styles.kinds}>
          {accountKinds.map((kind) => (
            <AccountKindPriceTile key={kind} kind={kind} onPress={() => push(`/sign-up/form?kind=${kind}`)} />
          ))}
        </div>
        <InfoNote icon={<IcRoundPayments />} tone="teal">
          {pickLocalized(
            "Inscription gratuite. L'abonnement mensuel se paie seulement après la validation de votre compte.",
            'Free registration. The monthly subscription is paid only after your account is approved.',
          )}
        </InfoNote>
        <InfoNote icon={<IcRoundVerifiedUser />} tone="blue">
          {pickLocalized(
            "Les comptes professionnels (médecins, infirmiers, établissements) sont vérifiés par Tuvela avant d'être activés : numéro d'ordre, autorisations et documents officiels.",
            'Professional accounts (doctors, nurses, facilities) are checked by Tuvela before activation: registration number, licences and official documents.',
          )}
        </InfoNote>
      </div>
    </main>
  );
}
