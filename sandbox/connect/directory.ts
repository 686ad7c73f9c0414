import type {
  ConversationProcedures,
  DirectoryEntry,
  DirectoryKind,
} from '../../contract/connect/conversations';
import type { OrganisationType } from '../../contract/dossier/organisation';
import { zoneLabel } from '../geo/zones';
import { plainText } from '../geo/zones/plain_text';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';

const kinds: Record<OrganisationType, DirectoryKind> = {
  HOSPITAL: 'HOSPITAL',
  CLINIC: 'HOSPITAL',
  HEALTH_CENTER: 'HOSPITAL',
  PHARMACY: 'PHARMACY',
  LABORATORY: 'LABORATORY',
  IMAGING_CENTER: 'LABORATORY',
  AMBULANCE_SERVICE: 'AMBULANCE',
  INSURANCE: 'INSURANCE',
  MUTUAL: 'INSURANCE',
};

type Asked = ConversationProcedures['directory_search']['params'];

/** People name a doctor's profession, and the register her field: "pédiatre" finds "Pédiatrie". */
const stemOf = (word: string): string => word.slice(0, Math.max(5, word.length - 4));

/** Verified doctors, nurses and organisations, by their names, numbers and specialties. */
export function searchEverybody(tables: Tables, { p_query, p_kind }: Asked): DirectoryEntry[] {
  const people = tables.professionals
    .where(({ status, profession }) => status === 'VERIFIED' && ['DOCTOR', 'NURSE'].includes(profession))
    .map((professional) => {
      const profile = tables.profiles.get(professional.id);
      const specialty = specialties.get(professional.specialtyCode ?? '');
      return {
        kind: professional.profession,
        target_id: professional.id,
        name: profile?.fullName ?? null,
        photo_path: profile?.photoPath ?? null,
        license_number: professional.licenseNumber,
        zone_label: zoneLabel(professional.zoneCode),
        subtitle_fr: specialty?.fr ?? null,
        subtitle_en: specialty?.en ?? null,
      };
    });
  const organisations = tables.organisations
    .where(({ status }) => status === 'VERIFIED')
    .map(({ id, type, legalName, zoneCode }) => ({
      kind: kinds[type],
      target_id: id,
      name: legalName,
      photo_path: null,
      license_number: null,
      zone_label: zoneLabel(zoneCode),
      subtitle_fr: null,
      subtitle_en: null,
    }));
  const words = plainText(p_query ?? '')
    .split(' ')
    .filter(Boolean);
  return [...people, ...organisations]
    .filter(({ kind }) => !p_kind || kind === p_kind)
    .filter((entry) => {
      const text = plainText([entry.name, entry.license_number].join(' '));
      const field = plainText([entry.subtitle_fr, entry.subtitle_en].join(' '));
      return words.every((word) => text.includes(word) || field.includes(stemOf(word)));
    })
    .sort((one, other) => (one.name ?? '').localeCompare(other.name ?? '', 'fr'));
}
