import { Children, type ReactNode } from 'react';
import { CardColumns } from './card_columns';
import styles from './card_groups.module.css';
import { SectionTitle } from './section_title';

/** The groups of a `wide` page; on a large screen short ones stand side by side. */
export const CardGroups = ({ children }: { children: ReactNode }) => (
  <div className={styles.groups}>{children}</div>
);

/** Cards under what they have in common; nothing without any. */
export function CardGroup({ title, children }: { title: string; children: ReactNode }) {
  const count = Children.count(children);
  return (
    count > 0 && (
      <section data-cards={Math.min(count, 3)}>
        <SectionTitle title={title} />
        <CardColumns inRows>{children}</CardColumns>
      </section>
    )
  );
}
