import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import IcOutlineContactEmergency from '~icons/ic/outline-contact-emergency';
import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineLocationOn from '~icons/ic/outline-location-on';
import IcOutlinePerson from '~icons/ic/outline-person';
import { useFormMap } from '../../../core/form/form_field';
import type { ZoneCascade, ZoneStep } from '../../../core/geo/zone_cascade';
import { usePage } from '../../../core/navigation/page_context';
import { showStep } from '../../../core/navigation/page_stack';
import { contactRelationLabel } from '../../../core/reference/contact_relations';
import { nationalityChoices } from '../../../core/reference/nationalities';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { communeLabel } from './home_address';
import { readRegistration } from './registration_questions';
import styles from './review_step.module.css';

const nameOf = (step: ZoneStep | undefined, code: string | null): string | null =>
  step?.options.find((zone) => zone.code === code)?.name ?? code;

/** What the patient told at sign-up, before it becomes her record. */
export function ReviewStep({ zones }: { zones: ZoneCascade }) {
  const page = usePage();
  const draft = readRegistration(useStore(useFormMap().state, ({ values }) => values));
  const pickLocalized = usePickLocalized();
  const text = useWording();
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
            text(nationalityChoices[draft.nationalityCode] ?? draft.nationalityCode),
          ],
        ]}
        onEdit={() => showStep(page, 0)}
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
        onEdit={() => showStep(page, 1)}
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
        onEdit={() => showStep(page, 2)}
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
