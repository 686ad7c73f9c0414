import styles from './bullet_list.module.css';

interface BulletListProps {
  lines: readonly string[];
  /** What stands there when there are no lines. */
  empty: string;
}

export function BulletList({ lines, empty }: BulletListProps) {
  if (lines.length === 0) return <p className={styles.empty}>{empty}</p>;
  return (
    <ul className={styles.list}>
      {lines.map((line, index) => (
        <li key={index}>{line}</li>
      ))}
    </ul>
  );
}
