import { Children, type ReactNode } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SectionCard } from '../../core/ui/lists/section_card';

interface PrivacySectionProps {
  icon: ReactNode;
  title: string;
  description?: string;
  children: ReactNode;
}

/** One kind of authorisation, or the word that there is none. */
export function PrivacySection({ children, ...section }: PrivacySectionProps) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard {...section}>
      {Children.toArray(children).length > 0 ? (
        children
      ) : (
        <p>{pickLocalized('Rien pour le moment.', 'Nothing for now.')}</p>
      )}
    </SectionCard>
  );
}

/** Stands above rules that lawyers are still looking at. */
export function ValidationNotice() {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcOutlineInfo />} tone="blue">
      {pickLocalized(
        'Ces règles appliquent la politique de confidentialité de Tuvela, en cours de validation juridique. Les libellés peuvent encore évoluer.',
        "These rules apply Tuvela's privacy policy, which is being legally validated. Wording may still change.",
      )}
    </InfoNote>
  );
}
