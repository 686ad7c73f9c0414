import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { aiSectionLabel, aiTriageLabel } from './ai_labels';
import { isMap, written } from './ai_output';
import styles from './ai_texts.module.css';

interface AiContentProps {
  value: unknown;
  depth?: number;
}

const isNothing = (value: unknown): boolean =>
  value === null || value === undefined || (Array.isArray(value) && value.length === 0);

/** A structured answer of a model, whatever it holds, as texts. */
export function AiContent({ value, depth = 0 }: AiContentProps) {
  if (isNothing(value)) return null;
  if (Array.isArray(value)) {
    return (
      <ul className={styles.list}>
        {value.map((element, index) => (
          <li key={index} className={isMap(element) ? styles.card : undefined}>
            {isMap(element) ? <AiContent value={element} depth={depth + 1} /> : written(element)}
          </li>
        ))}
      </ul>
    );
  }
  if (!isMap(value)) return <p>{written(value)}</p>;
  return Object.entries(value)
    .filter(([, content]) => !isNothing(content))
    .map(([key, content]) => <Section key={key} name={key} content={content} depth={depth} />);
}

function Section({ name, content, depth }: { name: string; content: unknown; depth: number }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const heading = text(aiSectionLabel(name));
  if (typeof content !== 'object') {
    return (
      <p>
        <span className={styles.heading}>{pickLocalized(`${heading} : `, `${heading}: `)}</span>
        {text(aiTriageLabel(written(content)))}
      </p>
    );
  }
  return (
    <>
      <h3 className={depth === 0 ? styles.section : styles.subsection}>{heading}</h3>
      <AiContent value={content} depth={depth + 1} />
    </>
  );
}
