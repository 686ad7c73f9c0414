import { useQuery } from '@tanstack/react-query';
import type { CoverageOverviewRow } from '../../../../contract/coverage/my_coverage';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { CallButton } from '../../../core/ui/buttons/call_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { insuranceCatalogProvider } from '../catalogue/insurance_catalog';
import { serviceCategoryLabel } from '../coverage_words';

/** What her insurer has written with its last step, such as which papers it wants. */
export function InsurersWords({ events }: Pick<CoverageOverviewRow, 'events'>) {
  const pickLocalized = usePickLocalized();
  const newest = [...(events ?? [])].sort((one, other) => other.at.localeCompare(one.at))[0];
  if (!newest?.note) return null;
  return (
    <LabelValueLine label={pickLocalized("L'organisme écrit", 'Your insurer writes')} value={newest.note} />
  );
}

/** "Consultation 80 %, Pharmacie 70 %". */
export function WhatIsCovered({ ceilings }: Pick<CoverageOverviewRow, 'ceilings'>) {
  const pickLocalized = usePickLocalized();
  const covered = (ceilings ?? []).filter(({ coverage_percent }) => coverage_percent);
  if (covered.length === 0) return null;
  return (
    <LabelValueLine
      label={pickLocalized('Garanties', 'Coverage')}
      value={covered
        .map(
          ({ category, coverage_percent }) =>
            `${serviceCategoryLabel(pickLocalized, category)} ${coverage_percent}\u00a0%`,
        )
        .join(', ')}
    />
  );
}

/** A membership knows its insurer by name alone. */
function useInsurer(insurer: string) {
  const { data: catalogue } = useQuery(insuranceCatalogProvider);
  return catalogue?.find(({ name }) => name === insurer);
}

/** What a membership costs, for whoever is about to agree to it or to pay for it: no membership says so itself. */
export function InsurersPrices({ insurer }: { insurer: string }) {
  const pickLocalized = usePickLocalized();
  const found = useInsurer(insurer);
  if (!found?.offers?.length) return null;
  return (
    <TextButton
      label={pickLocalized('Voir ses offres et leurs prix', 'See its plans and their prices')}
      onPress={() => void push(`/insurance/catalog/${found.org_id}`)}
    />
  );
}

/** Whom to ask about a membership: by phone or mail, as the insurer has written it down. */
export function InsurerContact({ insurer }: { insurer: string }) {
  const contact = useInsurer(insurer)?.claims_contact?.trim();
  if (!contact) return null;
  if (/^\+?[\d\s().-]{6,}$/.test(contact)) return <CallButton number={contact} />;
  return <LabelValueLine label="Contact" value={contact} />;
}
