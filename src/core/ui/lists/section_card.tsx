import { type ReactNode, useId } from 'react';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './section_card.module.css';

export interface SectionCardProps {
  icon: ReactNode;
  /** The colour of the icon, where it says something. */
  tone?: Tone;
  title: string;
  /** What the section is for, where the title can't say it all. */
  description?: string;
  children: ReactNode;
}

/** The titled section of forms and detail pages. Its title tells fields apart that other sections have as well. */
export function SectionCard({ icon, tone, title, description, children }: SectionCardProps) {
  const titleId = useId();
  return (
    <section aria-labelledby={titleId} className={styles.card}>
      <header className={styles.header}>
        <span className={styles.icon} style={tone && toneStyle(tone)} aria-hidden="true">
          {icon}
        </span>
        <h2 id={titleId} className={styles.title}>
          {title}
        </h2>
      </header>
      {description && <p className={styles.description}>{description}</p>}
      <div className={styles.content} data-holds-rows>
        {children}
      </div>
    </section>
  );
}
