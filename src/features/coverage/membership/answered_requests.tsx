import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AuthorisationRow } from '../cards/authorisation_row';
import { myCoverageProvider } from '../cards/my_coverage';
import { insuranceCatalogProvider } from '../catalogue/insurance_catalog';
import type { InsuranceOverview } from './insurance_overview';
import { claimStatusLabel } from './membership_words';

/** What facilities have asked of her insurers before a care, and what they have answered. */
export function CareAuthorisations({ isTold }: Pick<TitleProps, 'isTold'>) {
  const pickLocalized = usePickLocalized();
  const { data: coverage } = useQuery({ ...myCoverageProvider, refetchOnMount: 'always' });
  const asked = (coverage ?? [])
    .flatMap(({ detail }) => detail?.preauthorizations ?? [])
    .sort((one, other) => other.created_at.localeCompare(one.created_at));
  if (asked.length === 0) return null;
  return (
    <>
      <Title title={pickLocalized('Autorisations de soins', 'Care authorisations')} isTold={isTold} />
      {asked.map((authorisation, index) => (
        <AuthorisationRow key={index} {...authorisation} />
      ))}
    </>
  );
}

/** What she has asked back of her own money; her insurer enters it, and nothing here sends it. */
export function Claims({
  claims,
  memberships,
  isTold,
}: Pick<InsuranceOverview, 'claims' | 'memberships'> & Pick<TitleProps, 'isTold'>) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <Title title={pickLocalized('Demandes de prise en charge', 'Claims')} isTold={isTold} />
      {claims.length === 0 && <p>{pickLocalized('Aucune demande.', 'No claims.')}</p>}
      {claims.map(({ id, description, amount_claimed_minor, approved_amount_minor, currency, status }) => (
        <ListRow
          key={id}
          title={description}
          subtitle={[
            amount_claimed_minor == null ? '—' : formatMinorFixed(amount_claimed_minor, currency),
            approved_amount_minor != null &&
              pickLocalized('accordé : ', 'approved: ') + formatMinorFixed(approved_amount_minor, currency),
            claimStatusLabel(pickLocalized, status),
          ]
            .filter(Boolean)
            .join(' · ')}
        />
      ))}
      {memberships.some(({ status }) => status === 'ACTIVE') && (
        <p>
          {pickLocalized(
            "Vous avez payé des soins vous-même ? Envoyez le reçu à votre organisme : sa réponse s'affichera ici.",
            'Did you pay for care yourself? Send the receipt to your insurer: its answer will show here.',
          )}
        </p>
      )}
    </>
  );
}

interface TitleProps {
  title: string;
  /** A notification has led here: the page opens at what it tells of. */
  isTold: boolean;
}

function Title({ title, isTold }: TitleProps) {
  const place = useRef<HTMLDivElement>(null);
  const isShown = useRef(false);
  // The memberships above grow once these have come.
  const isWhole = [useQuery(myCoverageProvider), useQuery(insuranceCatalogProvider)].every(
    ({ isPending }) => !isPending,
  );
  useEffect(() => {
    if (isTold && !isShown.current) place.current?.scrollIntoView();
    isShown.current = isWhole;
  }, [isTold, isWhole]);
  return (
    <div ref={place}>
      <SectionTitle title={title} />
    </div>
  );
}
