import { useQueryClient } from '@tanstack/react-query';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundCheckCircleOutline from '~icons/ic/round-check-circle-outline';
import IcRoundHowToReg from '~icons/ic/round-how-to-reg';
import type { CatalogueOfferRow, CatalogueOrganisationRow } from '../../../../contract/coverage/plans';
import { useOnboardingState } from '../../../core/account/onboarding';
import { usePage } from '../../../core/navigation/page_context';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { planCoverageCategoryLabel } from '../coverage_words';
import { premiumByPeriod } from './insurance_catalog';
import styles from './offer_card.module.css';
import { subscribeToOffer } from './subscribe_to_offer';

interface OfferCardProps {
  organisation: CatalogueOrganisationRow;
  offer: CatalogueOfferRow;
}

export function OfferCard({ organisation, offer }: OfferCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const page = usePage();
  const holders = useQueryClient();
  const hasRecord = useOnboardingState()?.patientId !== null;
  const { name, description, coverage, payment_terms } = offer;
  const waitingDays = Math.trunc(offer.waiting_days ?? 0);
  const dependants = Math.trunc(offer.max_dependants ?? 0);
  return (
    <ItemCard
      title={name}
      trailing={<span className={styles.premium}>{premiumByPeriod(pickLocalized, format, offer)}</span>}
    >
      {description && <p>{description}</p>}
      <h3 className={styles.heading}>{pickLocalized('Garanties', 'Coverage')}</h3>
      <ul className={styles.lines}>
        {coverage?.map((line, index) => (
          <CoverageLine key={index} {...line} />
        ))}
      </ul>
      {waitingDays > 0 && (
        <p>
          {pickLocalized(
            `Délai de carence : ${countedInFrench(waitingDays, 'jour')}`,
            `Waiting period: ${countedInEnglish(waitingDays, 'day')}`,
          )}
        </p>
      )}
      {dependants > 0 && (
        <p>
          {pickLocalized(
            `Jusqu'à ${countedInFrench(dependants, 'personne à charge', 'personnes à charge')}`,
            `Up to ${countedInEnglish(dependants, 'dependant')}`,
          )}
        </p>
      )}
      {payment_terms && <p className={styles.secondary}>{payment_terms}</p>}
      {hasRecord && (
        <PrimaryButton
          label={pickLocalized('Souscrire', 'Subscribe')}
          icon={<IcRoundHowToReg />}
          onPress={() => void subscribeToOffer({ page, holders, pickLocalized, organisation, offer })}
        />
      )}
    </ItemCard>
  );
}

function CoverageLine({
  category,
  percent,
  preauthorization,
  excluded,
}: NonNullable<CatalogueOfferRow['coverage']>[number]) {
  const pickLocalized = usePickLocalized();
  const approval = preauthorization && pickLocalized('avec accord préalable', 'with prior approval');
  return (
    <li className={styles.line} data-excluded={excluded || undefined}>
      {excluded ? <IcRoundBlock aria-hidden="true" /> : <IcRoundCheckCircleOutline aria-hidden="true" />}
      <span>{planCoverageCategoryLabel(pickLocalized, category)}</span>
      <span className={styles.terms}>
        {excluded
          ? pickLocalized('Non couvert', 'Not covered')
          : [`${percent.toFixed(0)}\u00a0%`, approval].filter(Boolean).join(' · ')}
      </span>
    </li>
  );
}
