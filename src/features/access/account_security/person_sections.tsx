import IcOutlineBadge from '~icons/ic/outline-badge';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundFace from '~icons/ic/round-face';
import IcRoundFamilyRestroom from '~icons/ic/round-family-restroom';
import IcRoundWorkOutline from '~icons/ic/round-work-outline';
import { mayOpen, push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { accountRoleLabel, identityDocumentStatusLabel, identityDocumentTypeLabel } from './account_labels';
import styles from './account_security.module.css';
import type { IdentityOverview } from './identity_overview';

/** Who the person is to Tuvela: documents, roles, the people in her care, her face. */
export function PersonSections({ overview }: { overview: IdentityOverview }) {
  const pickLocalized = usePickLocalized();
  const documents = overview.documents ?? [];
  const represented = overview.represented?.length ?? 0;
  return (
    <>
      <SectionCard icon={<IcOutlineBadge />} title={pickLocalized("Pièces d'identité", 'Identity documents')}>
        {documents.length === 0 && (
          <p>{pickLocalized('Aucune pièce enregistrée.', 'No document recorded.')}</p>
        )}
        {documents.map(({ type, masked, status }, index) => (
          <ListRow
            key={index}
            title={identityDocumentTypeLabel(pickLocalized, type)}
            subtitle={[masked, identityDocumentStatusLabel(pickLocalized, status)]
              .filter(Boolean)
              .join(' · ')}
          />
        ))}
        <p className={styles.note}>
          {pickLocalized(
            "Vous pouvez rattacher plusieurs pièces (carte d'identité, carte d'électeur, passeport) à votre seule identité.",
            'You can attach several documents (identity card, voter card, passport) to your single identity.',
          )}
        </p>
        <TonalButton
          icon={<IcRoundAdd />}
          label={pickLocalized('Ajouter une pièce', 'Add a document')}
          onPress={() => push('/identity/submit')}
        />
      </SectionCard>
      <SectionCard
        icon={<IcRoundWorkOutline />}
        title={pickLocalized('Mes rôles (un seul compte)', 'My roles (one account)')}
      >
        <div className={styles.roles}>
          {(overview.roles ?? []).map((role) => (
            <StatusChip key={role} tone="blue" label={accountRoleLabel(pickLocalized, role)} />
          ))}
        </div>
        <p className={styles.note}>
          {pickLocalized(
            'Un même compte peut avoir plusieurs rôles vérifiés : inutile de créer un autre compte.',
            'One account can hold several verified roles: no need to create another account.',
          )}
        </p>
      </SectionCard>
      <SectionCard
        icon={<IcRoundFamilyRestroom />}
        title={pickLocalized('Personnes prises en charge', 'People in my care')}
      >
        <p>
          {pickLocalized(
            `${represented} profil(s) rattaché(s) à votre compte. Chaque enfant a son propre dossier, sans compte séparé.`,
            `${represented} profile(s) linked to your account. Each child has their own record, without a separate account.`,
          )}
        </p>
        {mayOpen('/family') && (
          <TonalButton label={pickLocalized('Mes enfants', 'My children')} onPress={() => push('/family')} />
        )}
      </SectionCard>
      <SectionCard icon={<IcRoundFace />} title={pickLocalized('Vérification faciale', 'Face verification')}>
        <p>
          {overview.biometric?.provider_configured
            ? pickLocalized(
                'Disponible avec votre consentement explicite.',
                'Available with your explicit consent.',
              )
            : pickLocalized(
                "Pas encore disponible : aucun prestataire de vérification faciale n'est en service. Aucune vérification n'est simulée.",
                'Not available yet: no face verification provider is in service. No verification is simulated.',
              )}
        </p>
      </SectionCard>
    </>
  );
}
