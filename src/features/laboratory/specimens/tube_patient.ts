import type { NamedPatient } from '../../../core/ui/facts/patient_line';

const beforeName = '— Patient : ';

/**
 * A tube has no field for whose it is, and may be parted from its request: its type ends with her name and year of birth,
 * so that every phone knows them.
 */
export function typeWithPatient(
  type: string,
  { patient_name: name, patient_birth_year: year }: NamedPatient,
) {
  return name ? `${type} ${beforeName}${name}${year ? ` (${year})` : ''}`.trim() : type;
}

/** The same of a tube that names nobody, for whoever has its request open. */
export const namedTube = <Tube extends { type: string | null }>(tube: Tube, patient: NamedPatient): Tube =>
  readTube(tube).patient ? tube : { ...tube, type: typeWithPatient(tube.type ?? '', patient) };

/** What a tube holds, and whose it is; null where nobody has written that down. */
export function readTube({ type }: { type: string | null }): { kind: string; patient: string | null } {
  const [kind = '', ...name] = (type ?? '').split(beforeName);
  return { kind: kind.trim(), patient: name.join(beforeName).trim() || null };
}
