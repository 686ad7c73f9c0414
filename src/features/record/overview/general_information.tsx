import { useQueryClient } from '@tanstack/react-query';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineBloodtype from '~icons/ic/outline-bloodtype';
import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineHeight from '~icons/ic/outline-height';
import IcOutlineMonitorWeight from '~icons/ic/outline-monitor-weight';
import IcOutlinePhone from '~icons/ic/outline-phone';
import IcOutlinePlace from '~icons/ic/outline-place';
import { push } from '../../../core/navigation/page_stack';
import { type RecordOverview, recordOverviewProvider } from '../../../core/patient/record_overview';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { Unbroken } from '../../../core/ui/facts/unbroken';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { bloodGroupText } from './blood_group';
import styles from './overview_tab.module.css';
import { RecordInfoRow } from './record_section';

export function GeneralInformation({ overview }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const format = useFormat();
  const holders = useQueryClient();
  const { height_cm, weight, phone, zone_label, address_line, address_detail } = overview;
  const missing = pickLocalized('Non renseignée', 'Not provided');
  const decimals = (value: number, digits: number) =>
    value.toLocaleString(language, { minimumFractionDigits: digits, maximumFractionDigits: digits });
  return (
    <SectionCard
      icon={<IcOutlineBadge />}
      title={pickLocalized('Informations générales', 'General information')}
    >
      <dl className={styles.facts}>
        <RecordInfoRow
          icon={<IcOutlineBadge />}
          label={pickLocalized('N° de dossier', 'Record number')}
          value={<Unbroken>{overview.record_number ?? '—'}</Unbroken>}
        />
        <RecordInfoRow
          icon={<IcOutlineBloodtype />}
          label={pickLocalized('Groupe sanguin', 'Blood group')}
          value={bloodGroupText(pickLocalized, overview) ?? missing}
        />
        <RecordInfoRow
          icon={<IcOutlineHeight />}
          label={pickLocalized('Taille', 'Height')}
          value={height_cm == null ? missing : `${decimals(height_cm, 0)} cm`}
        />
        <RecordInfoRow
          icon={<IcOutlineMonitorWeight />}
          label={pickLocalized('Poids', 'Weight')}
          value={weight ? `${decimals(weight.kg, 1)} kg — ${format.date(weight.at)}` : missing}
        />
        {phone && (
          <RecordInfoRow
            icon={<IcOutlinePhone />}
            label={pickLocalized('Numéro de téléphone', 'Phone number')}
            value={phone}
          />
        )}
        {(zone_label || address_line) && (
          <RecordInfoRow
            icon={<IcOutlinePlace />}
            label={pickLocalized('Adresse complète', 'Full address')}
            value={[address_line, address_detail, zone_label].filter(Boolean).join(' — ')}
          />
        )}
      </dl>
      <div className={styles.end}>
        <TextButton
          label={pickLocalized('Modifier', 'Edit')}
          icon={<IcOutlineEdit />}
          onPress={async () => {
            await push('/personal-info');
            void holders.invalidateQueries(recordOverviewProvider);
          }}
        />
      </div>
    </SectionCard>
  );
}
