import { Children, type ReactNode } from 'react';
import styles from './card_columns.module.css';

/** A list of cards below each other; on a large screen they fill several columns, each from top to bottom. */
export const CardColumns = ({ children }: { children: ReactNode }) => (
  <ul className={styles.columns}>{Children.map(children, (card) => card && <li>{card}</li>)}</ul>
);
