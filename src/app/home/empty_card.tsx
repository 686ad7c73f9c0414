import type { ReactNode } from 'react';
import { ListRow } from '../../core/ui/lists/list_row';
import styles from './empty_card.module.css';

/** Stands in the place of a list that has nothing in it. */
export const EmptyCard = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <ListRow leading={icon} title={<span className={styles.text}>{children}</span>} />
);
