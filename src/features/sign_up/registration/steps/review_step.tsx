import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import IcOutlineContactEmergency from '~icons/ic/outline-contact-emergency';
import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineLocationOn from '~icons/ic/outline-location-on';
import IcOutlinePerson from '~icons/ic/outline-person';
import type { ZoneCascade, ZoneStep } from '../../../../core/geo/zone_cascade';
import { contactRelationLabel } from '../../../../core/reference/contact_relations';
import { nationalityLabel } from '../../../../core/reference/nationalities';
import { useLanguage, usePickLocalized } from '../../../../core/text/language';
import { useFormat } from '../../../../core/text/use_format';
import { TextButton } from '../../../../core/ui/buttons/text_button';
import { SectionCard } from '../../../../core/ui/lists/section_card';
import type { RegistrationDraft } from '../registration_draft';
import { communeLabel } from './home_address';
import styles from './steps.module.css';

interface ReviewStepProps {
  draft: RegistrationDraft;
  zones: ZoneCascade;
  onEdit: (step: number) => void;
}

const nameOf = (step: ZoneStep | undefined, code: string | null): string | null =>
  step?.options.find((zone) => zone.code === code)?.name ?? code;

/** What the patient told at sign-up, before it becomes her record. */
export function ReviewStep({ draft, zones, onEdit }: ReviewStepProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const format = useFormat();
  const [provinces, cities, communes] = useStore(zones.steps);
  return (
    <>
      <ReviewCard
        icon={<IcOutlinePerson />}
        title={pickLocalized('Informations personnelles', 'Personal information')}
        lines={[
          [pickLocalized('Nom', 'Last name'), draft.lastName],
          [pickLocalized('Postnom', 'Middle name (postnom)'), draft.middleName],
          [pickLocalized('Prénom', 'First name'), draft.firstName],
          [pickLocalized('Date de naissance', 'Date of birth'), format.date(draft.dateOfBirth)],
          [
            pickLocalized('Nationalité', 'Nationality'),
            draft.nationalityCode
              ? nationalityLabel(draft.nationalityCode, language)
              : pickLocalized('Autre nationalité', 'Other nationality'),
          ],
        ]}
        onEdit={() => onEdit(0)}
      />
      <ReviewCard
        icon={<IcOutlineLocationOn />}
        title={pickLocalized('Coordonnées et adresse', 'Contact and address')}
        lines={[
          [pickLocalized('Numéro de téléphone', 'Phone number'), draft.phone],
          ['Province', nameOf(provinces, draft.provinceCode)],
          [pickLocalized('Ville ou territoire', 'City or territory'), nameOf(cities, draft.cityCode)],
          [
            communeLabel(
              pickLocalized,
              cities?.options.find(({ code }) => code === draft.cityCode),
            ),
            nameOf(communes, draft.communeCode),
          ],
          [pickLocalized('Quartier / Avenue', 'Neighbourhood / Avenue'), draft.addressDetail],
          [pickLocalized('Adresse complète', 'Full address'), draft.addressLine],
        ]}
        onEdit={() => onEdit(1)}
      />
      <ReviewCard
        icon={<IcOutlineContactEmergency />}
        title={pickLocalized('Personne à contacter', 'Contact person')}
        lines={[
          [pickLocalized('Nom complet', 'Full name'), draft.contactName],
          [
            pickLocalized('Lien avec vous', 'Relationship to you'),
            draft.contactRelation && contactRelationLabel(pickLocalized, draft.contactRelation),
          ],
          [
            pickLocalized('Téléphone de la personne à contacter', "Contact person's phone"),
            draft.contactPhone,
          ],
          [
            pickLocalized('Adresse de la personne à contacter', "Contact person's address"),
            draft.contactAddress,
          ],
        ]}
        onEdit={() => onEdit(2)}
      />
    </>
  );
}

interface ReviewCardProps {
  icon: ReactNode;
  title: string;
  lines: [label: string, value: string | null][];
  onEdit: () => void;
}

function ReviewCard({ icon, title, lines, onEdit }: ReviewCardProps) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard icon={icon} title={title}>
      <dl className={styles.lines}>
        {lines.map(([label, value]) => (
          <div key={label} className={styles.line}>
            <dt>{label}</dt>
            <dd>{value || '—'}</dd>
          </div>
        ))}
      </dl>
      <div className={styles.edit}>
        <TextButton label={pickLocalized('Modifier', 'Edit')} icon={<IcOutlineEdit />} onPress={onEdit} />
      </div>
    </SectionCard>
  );
}
