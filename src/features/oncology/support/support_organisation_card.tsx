import IcOutlineMail from '~icons/ic/outline-mail';
import IcOutlineVolunteerActivism from '~icons/ic/outline-volunteer-activism';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundOpenInNew from '~icons/ic/round-open-in-new';
import type { SupportOrganisationRow } from '../../../../contract/oncology/support';
import { usePickLocalized } from '../../../core/text/language';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ItemCard } from '../../../core/ui/lists/item_card';
import styles from '../network/oncology_cards.module.css';
import { useOncologyPages } from '../oncology_pages';
import { webAddress } from '../web_address';
import { SupportRequestScreen } from './support_request_screen';
import { supportHelpTypeLabel } from './support_words';

interface SupportOrganisationCardProps {
  organisation: SupportOrganisationRow;
  /** Who would ask; null for who has no record. */
  patientId: string | null;
}

/** A verified organisation, and how to reach it. */
export function SupportOrganisationCard({ organisation, patientId }: SupportOrganisationCardProps) {
  const pickLocalized = usePickLocalized();
  const pages = useOncologyPages();
  const { name, address, zone, help_types, description, verified_by, phone, email } = organisation;
  const place = [address, zone].filter(Boolean).join(' · ');
  const website = webAddress(organisation.website);
  return (
    <ItemCard title={name} subtitle={place}>
      {help_types && help_types.length > 0 && (
        <div className={styles.chips}>
          {help_types.map((type) => (
            <StatusChip key={type} label={supportHelpTypeLabel(pickLocalized, type)} tone="blue" />
          ))}
        </div>
      )}
      {description && <p>{description}</p>}
      {verified_by && (
        <p className={styles.aside}>
          {pickLocalized('Vérifiée par', 'Verified by')} {verified_by}
        </p>
      )}
      <div className={styles.ways}>
        {phone && (
          <LinkButton icon={<IcRoundCall />} label={pickLocalized('Appeler', 'Call')} href={`tel:${phone}`} />
        )}
        {email && <LinkButton icon={<IcOutlineMail />} label="E-mail" href={`mailto:${email}`} />}
        {website && (
          <LinkButton icon={<IcRoundOpenInNew />} label={pickLocalized('Site', 'Website')} href={website} />
        )}
      </div>
      {organisation.can_request && patientId && (
        <TonalButton
          icon={<IcOutlineVolunteerActivism />}
          label={pickLocalized('Demander un accompagnement', 'Request support')}
          onPress={() =>
            void pages.openView(<SupportRequestScreen organisation={organisation} patientId={patientId} />)
          }
        />
      )}
    </ItemCard>
  );
}
