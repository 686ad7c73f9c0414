import type { ReactNode } from 'react';
import styles from './section_card.module.css';

interface SectionCardProps {
  icon: ReactNode;
  title: string;
  children: ReactNode;
}

/** The titled section of forms and detail pages. */
export const SectionCard = ({ icon, title, children }: SectionCardProps) => (
  <section className={styles.card}>
    <header className={styles.header}>
      <span className={styles.icon} aria-hidden="true">
        {icon}
      </span>
      <h2 className={styles.title}>{title}</h2>
    </header>
    <div className={styles.content} data-holds-rows>
      {children}
    </div>
  </section>
);
