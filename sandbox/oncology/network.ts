/*
 * Finds doctors, exam centres and facilities for cancer care. The specialties of oncology are
 * mapped to those of the general directory, which is searched once for each, and the hits are
 * merged into one row per doctor. The list of specialists and the network both build on that
 * merged result; the network also counts the confirmed affiliations of these doctors to decide
 * which facilities to show.
 */
import { consultationModes } from '../../contract/appointments';
import type { OrganisationType } from '../../contract/dossier/organisation';
import type {
  ExamKind,
  OncologyNetworkProcedures,
  OncologySpecialistRow,
  OncologySpecialtyRow,
} from '../../contract/oncology/network';
import type { Organisation } from '../account/provider_tables';
import { daysFrom, freeSlots } from '../appointments/free_slots';
import { searchDirectory } from '../care_team/directory';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';
import { plainText } from '../geo/zones/plain_text';
import { cityOf } from '../reference/facility_search';
import { specialties } from '../reference/specialties';
import { placeOf } from './contents';
import type { Words } from './tables';

interface OncologySpecialty {
  code: string;
  name: Words;
  /** What doctors who have it say of themselves in the directory; none while it can't be said there. */
  specialty: string | null;
  /**
   * Narrows the specialty to one field of work; without it, the specialty alone decides.
   */
  area?: string;
}

/**
 * MEDICAL and PALLIATIVE share one specialty and differ only by the area, which is looked up by
 * its English name. If that name changed in the reference list, the area would be undefined and
 * both would run the same search.
 */
const oncologySpecialties: readonly OncologySpecialty[] = [
  { code: 'MEDICAL', name: ['Oncologie médicale', 'Medical oncology'], specialty: 'ONCOLOGY' },
  { code: 'BLOOD', name: ['Cancers du sang', 'Blood cancers'], specialty: 'HEMATOLOGY' },
  {
    code: 'PALLIATIVE',
    name: ['Soins palliatifs et douleur', 'Palliative care and pain'],
    specialty: 'ONCOLOGY',
    area: specialties.get('ONCOLOGY')?.areas.find(({ en }) => en === 'Palliative care')?.code,
  },
  { code: 'RADIOTHERAPY', name: ['Radiothérapie', 'Radiotherapy'], specialty: null },
  { code: 'CHILDREN', name: ["Cancers de l'enfant", 'Childhood cancers'], specialty: null },
];

/** What a professional of these specialties writes belongs to the record of a cancer. */
export const treatsCancer = (specialtyCode: string | null | undefined): boolean =>
  oncologySpecialties.some(({ specialty }) => specialty !== null && specialty === specialtyCode);

const bookableDays = 28;

/**
 * Stops at the first free slot, so only a doctor without one costs a look at all days and modes.
 */
const hasFreeSlot = ({ tables, clock }: World, userId: string): boolean =>
  daysFrom(clock.today(), bookableDays).some((day) =>
    consultationModes.some((mode) => freeSlots(tables, clock, userId, day, mode).length > 0),
  );

/** Verified doctors of the directory who treat cancer, each with all that she has of the specialties. */
function allSpecialists(
  world: World,
  caller: Caller,
  language: 'fr' | 'en',
  text: string | null = null,
): (OncologySpecialistRow & { codes: string[] })[] {
  // Keyed by user, since several searches can find the same doctor. A map keeps the place of the
  // first hit, so a later one doesn't move her down the list.
  const found = new Map<string, OncologySpecialistRow & { codes: string[]; onco: string[] }>();
  for (const { code, specialty, area, name } of oncologySpecialties) {
    if (!specialty) continue;
    const rows = searchDirectory(world.tables, world, {
      p_q: text,
      p_profession: 'DOCTOR',
      p_specialty: specialty,
      p_area: area,
      p_limit: 0,
      p_offset: 0,
      p_lang: language,
    });
    for (const row of rows) {
      // Nobody is her own doctor.
      if (row.user_id === caller.userId) continue;
      const { codes = [], onco = [] } = found.get(row.user_id) ?? {};
      // Codes and names grow with each hit, while the other fields come from the latest row. An
      // oncologist with the area of palliative care ends up with MEDICAL and PALLIATIVE. The free
      // slots are set after the spread, so they win over a value in the row.
      found.set(row.user_id, {
        ...row,
        codes: [...codes, code],
        onco: [...onco, name[placeOf(language)]],
        accepting_patients: hasFreeSlot(world, row.user_id),
      });
    }
  }
  return [...found.values()];
}

/**
 * The codes serve only to filter within this module and aren't part of the contract's row.
 */
const withoutCodes = ({ codes: _codes, ...row }: OncologySpecialistRow & { codes: string[] }) => row;

const typeNames: Partial<Record<OrganisationType, Words>> = {
  HOSPITAL: ['Hôpital', 'Hospital'],
  CLINIC: ['Clinique', 'Clinic'],
  HEALTH_CENTER: ['Centre de santé', 'Health centre'],
  LABORATORY: ['Laboratoire', 'Laboratory'],
  IMAGING_CENTER: ["Centre d'imagerie", 'Imaging centre'],
};

/** Of what kind an exam centre is, and which service another facility must offer. */
const examPlaces: Record<ExamKind, [type: OrganisationType, service: string]> = {
  IMAGING: ['IMAGING_CENTER', 'IMAGING'],
  LAB: ['LABORATORY', 'LABORATORY'],
};

/**
 * The details are loosely typed, so a missing or malformed list counts as not offering the
 * service.
 */
const offers = ({ details }: Readonly<Organisation>, service: string): boolean =>
  Array.isArray(details.services) && details.services.includes(service);

const openingHours = ({ details }: Readonly<Organisation>): string | null =>
  typeof details.opening_hours === 'string' && details.opening_hours ? details.opening_hours : null;

export const oncologyNetworkProcedures: Implementation<OncologyNetworkProcedures> = {
  onco_specialty_list({ p_lang }, caller): OncologySpecialtyRow[] {
    caller.mustBeSignedIn();
    return oncologySpecialties.map(({ code, name, specialty }) => ({
      code,
      name: name[placeOf(p_lang)],
      linked: specialty !== null,
    }));
  },

  onco_specialists({ p_onco, p_lang }, caller, _tables, world) {
    caller.mustBeSignedIn();
    const wanted = oncologySpecialties.find(({ code }) => code === p_onco);
    // Filtering after the merge keeps all her specialties on the row, not just the one asked for.
    // An empty list with linked true means that no doctor was found; with false, that the code is
    // unknown or can't be stated in the directory.
    return {
      items: allSpecialists(world, caller, p_lang)
        .filter(({ codes }) => codes.includes(p_onco))
        .map(withoutCodes),
      linked: wanted !== undefined && wanted.specialty !== null,
    };
  },

  onco_exam_centers({ p_kind }, caller, { organisations }) {
    caller.mustBeSignedIn();
    const [type, service] = examPlaces[p_kind];
    // A hospital that offers the service counts as much as a centre of that type.
    return organisations
      .where((each) => each.status === 'VERIFIED' && (each.type === type || offers(each, service)))
      .map(({ legalName, zoneCode, address, phone }) => ({
        name: legalName,
        city: cityOf(zoneCode),
        address,
        phone,
      }))
      .sort((one, other) => one.name.localeCompare(other.name, 'fr'));
  },

  onco_network({ p_q, p_lang }, caller, tables, world) {
    caller.mustBeSignedIn();
    const words = plainText(p_q ?? '').split(' ');
    // Searched without the caller's text, so that a facility found by its name shows all its
    // specialists, not just those whose own entry matches.
    const treating = allSpecialists(world, caller, p_lang).map(({ user_id }) => user_id);
    const facilities = tables.organisations
      .where(({ status }) => status === 'VERIFIED')
      .flatMap((organisation) => {
        const { id, type, legalName, zoneCode, address, phone } = organisation;
        const specialists = tables.affiliations.where(
          ({ organisationId, userId, status }) =>
            organisationId === id && status === 'CONFIRMED' && treating.includes(userId),
        ).length;
        const said = plainText([legalName, address, cityOf(zoneCode)].join(' '));
        // A facility needs at least one such doctor besides the caller, and each word in its name,
        // address or city. Returning an empty array drops it, because flatMap flattens the result.
        if (specialists === 0 || !words.every((word) => said.includes(word))) return [];
        return {
          name: legalName,
          type: typeNames[type]?.[placeOf(p_lang)] ?? null,
          address,
          city: cityOf(zoneCode),
          opening_hours: openingHours(organisation),
          specialists,
          phone,
        };
      });
    // Here the text goes to the directory search, so doctors and facilities are matched
    // separately.
    return { specialists: allSpecialists(world, caller, p_lang, p_q).map(withoutCodes), facilities };
  },
};
