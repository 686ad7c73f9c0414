import { useQueryClient } from '@tanstack/react-query';
import IcOutlineAddModerator from '~icons/ic/outline-add-moderator';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { mayOpen, push } from '../../../core/navigation/page_stack';
import { type RecordOverview, recordOverviewProvider } from '../../../core/patient/record_overview';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { opensOnceVerified } from '../../../core/ui/lists/page_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import styles from './overview_tab.module.css';
import { Muted } from './record_section';
import { coverStatuses } from './record_words';

export function Insurance({ overview: { insurance, external_coverages } }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const text = useWording();
  const isNone = insurance.length + external_coverages.length === 0;
  const isOpen = mayOpen('/insurance');
  const memberNumber = (number: string | null) =>
    number && pickLocalized('N° adhérent : ', 'Member no.: ') + number;
  return (
    <SectionCard
      icon={<IcOutlineShield />}
      title={pickLocalized('Assurance / mutuelle de santé', 'Health insurance / mutual')}
    >
      {external_coverages.map(({ name, member_number }, index) => (
        <div key={index}>
          <strong>{name}</strong>
          <Muted>
            {[
              memberNumber(member_number),
              pickLocalized(
                'Déclarée par le patient (hors Tuvela)',
                'Declared by the patient (outside Tuvela)',
              ),
            ]
              .filter(Boolean)
              .join(' • ')}
          </Muted>
        </div>
      ))}
      {insurance.map(({ insurer, member_number, policy_number, status }, index) => (
        <div key={index}>
          <strong>{insurer}</strong>
          <p>
            {[
              memberNumber(member_number),
              policy_number && `${pickLocalized('Contrat', 'Policy')} ${policy_number}`,
            ]
              .filter(Boolean)
              .join(' • ')}
          </p>
          <p className={styles.standing} style={toneStyle(status === 'ACTIVE' ? 'teal' : 'orange')}>
            {coverStatuses.label(pickLocalized, status)}
          </p>
        </div>
      ))}
      {isNone && (
        <Muted>
          {pickLocalized('Aucune assurance ou mutuelle enregistrée.', 'No insurance or mutual recorded.')}
        </Muted>
      )}
      {isNone && isOpen && (
        <PrimaryButton
          label={pickLocalized(
            'Souscrire à une assurance ou mutuelle',
            'Subscribe to an insurance or mutual',
          )}
          icon={<IcOutlineAddModerator />}
          onPress={async () => {
            await push('/insurance/catalog');
            void holders.invalidateQueries(recordOverviewProvider);
          }}
        />
      )}
      {isOpen ? (
        <div className={styles.end}>
          <TextButton
            label={pickLocalized('Voir', 'View')}
            icon={<IcRoundChevronRight />}
            onPress={() => push('/insurance')}
          />
        </div>
      ) : (
        <Muted>{text(opensOnceVerified)}</Muted>
      )}
    </SectionCard>
  );
}
