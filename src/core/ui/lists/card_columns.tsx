import { Children, type ReactNode } from 'react';
import styles from './card_columns.module.css';

interface CardColumnsProps {
  children: ReactNode;
  /** On a large screen they are read from left to right, and those beside each other are of one height. */
  inRows?: boolean;
}

/** A list of cards below each other; on a large screen they fill several columns, each from top to bottom. */
export const CardColumns = ({ children, inRows }: CardColumnsProps) => (
  <ul className={inRows ? styles.rows : styles.columns}>
    {Children.map(children, (card) => card && <li>{card}</li>)}
  </ul>
);
