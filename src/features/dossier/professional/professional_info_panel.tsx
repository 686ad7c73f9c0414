/*
 * Lists what a directory row says of a professional as labelled facts. The row is untyped, so
 * names are checked before use and gaps get a wording of their own. Facts are first gathered as
 * pairs of label and value, then drawn in that order.
 */
import type { JsonMap } from '../../../core/backend/json_map';
import { usePickLocalized } from '../../../core/text/language';
import { Unbroken } from '../../../core/ui/facts/unbroken';
import { experienceText } from '../career/experience_text';
import { professionLabel } from './profession_label';
import styles from './professional_info_panel.module.css';

/**
 * Gives null for a missing object as well as for a name that isn't text, so callers can fall back
 * with ??.
 */
const nameOf = (value: unknown): string | null => {
  const name = (value as JsonMap | null | undefined)?.name;
  return typeof name === 'string' ? name : null;
};

/** The main specialty, and what the doctor knows best in it. */
function specialisationOf({ specialty, areas }: JsonMap): string | null {
  const name = nameOf(specialty);
  // Areas count only beside a named specialty. Four areas under Pédiatrie give its name, a dash
  // and the first three; without areas the name stands alone.
  return name && Array.isArray(areas) && areas.length > 0
    ? `${name} — ${areas.slice(0, 3).join(', ')}`
    : name;
}

/** What the professional directory knows of somebody, given as its row. */
export function ProfessionalInfoPanel({ row }: { row: JsonMap }) {
  const pickLocalized = usePickLocalized();
  // Kept apart because the drawing below recognises this fact by its label, to wrap its value in
  // Unbroken.
  const number = pickLocalized('Identifiant Tuvela', 'Tuvela ID');
  const facts: [label: string, value: string][] = [
    [number, String(row.tuvela_number ?? '—')],
    ['Profession', professionLabel(pickLocalized, row.profession)],
    ...(row.profession === 'DOCTOR'
      ? [
          [
            pickLocalized('Spécialisation', 'Specialisation'),
            specialisationOf(row) ??
              pickLocalized('Spécialisation non renseignée', 'Specialisation not provided'),
          ] satisfies [string, string],
        ]
      : []),
    [
      pickLocalized('Établissement', 'Facility'),
      nameOf(row.organization) ?? pickLocalized('Non renseigné', 'Not provided'),
    ],
    [pickLocalized('Expérience', 'Experience'), experienceText(pickLocalized, row.experience)],
  ];
  // The label is also the React key, so no two facts may share one.
  return facts.map(([label, value]) => (
    <span key={label} className={styles.fact}>
      <span className={styles.label}>{`${label}\u00a0: `}</span>
      {label === number ? <Unbroken>{value}</Unbroken> : value}
    </span>
  ));
}
