import type { ComponentProps, ReactNode } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { usePickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { ListRow } from '../../../core/ui/lists/list_row';
import { opensOnceVerified } from '../../../core/ui/lists/page_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { ProvenanceBadge } from './provenance_badge';
import styles from './record_section.module.css';

/** One fact of the person, such as her blood group. */
export const RecordInfoRow = ({
  icon,
  label,
  value,
}: {
  icon: ReactNode;
  label: string;
  value: ReactNode;
}) => (
  <div className={styles.info}>
    <span className={styles.icon} aria-hidden="true">
      {icon}
    </span>
    <dt className={styles.label}>{label}</dt>
    <dd className={styles.value}>{value}</dd>
  </div>
);

interface RecordEntryRowProps {
  title: string;
  subtitle?: string;
  source: string | null;
}

/** One entry of the record, with who stands behind it. */
export const RecordEntryRow = ({ title, subtitle, source }: RecordEntryRowProps) => (
  <div className={styles.entry}>
    <p className={styles.title}>{title}</p>
    {subtitle && <p className={styles.subtitle}>{subtitle}</p>}
    <ProvenanceBadge source={source} />
  </div>
);

interface RecordSummaryRowProps {
  icon: ReactNode;
  tone: Tone;
  title: string;
  items: readonly string[];
  empty: string;
  /** Without it the row says that the page behind it is still closed. */
  onPress: (() => void) | undefined;
}

const shownItems = 4;

/** The first words of a longer list, and the way to it. */
export function RecordSummaryRow({ icon, tone, title, items, empty, onPress }: RecordSummaryRowProps) {
  const text = useWording();
  const shown = items.slice(0, shownItems).join(', ') + (items.length > shownItems ? '…' : '');
  const lines = [shown || empty, !onPress && text(opensOnceVerified)];
  return (
    <ListRow
      leading={icon}
      tone={tone}
      title={title}
      subtitle={<span className={styles.items}>{lines.filter(Boolean).join('\n')}</span>}
      trailing={onPress && <IcRoundChevronRight aria-hidden="true" />}
      onPress={onPress}
    />
  );
}

interface GrowingSectionProps extends ComponentProps<typeof SectionCard> {
  onAdd: () => void;
  onCorrect?: () => void;
}

/** A section to which a patient can add entries of her own. */
export function GrowingSection({ onAdd, onCorrect, children, ...section }: GrowingSectionProps) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard {...section}>
      {children}
      <div className={styles.add}>
        <WhatAbout value={section.title}>
          {onCorrect && <TextButton label={pickLocalized('Corriger', 'Correct')} onPress={onCorrect} />}
          <TextButton label={pickLocalized('Ajouter', 'Add')} icon={<IcRoundAdd />} onPress={onAdd} />
        </WhatAbout>
      </div>
    </SectionCard>
  );
}

export const Muted = ({ children }: { children: ReactNode }) => <p className={styles.subtitle}>{children}</p>;
