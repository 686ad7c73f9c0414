import type { DirectoryParams, DirectoryRow } from '../../contract/care_team';
import { careerRow } from '../dossier/careers';
import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import { isWithin, zoneLabel } from '../geo/zones';
import { plainText } from '../geo/zones/plain_text';
import { specialties } from '../reference/specialties';
import type { Tables } from '../tables';

/** Verified professionals who match every word and choice; what is left out doesn't narrow the search. */
export function searchDirectory(tables: Tables, { clock }: World, asked: DirectoryParams): DirectoryRow[] {
  const words = plainText(asked.p_q ?? '')
    .split(' ')
    .filter(Boolean);
  const language = asked.p_lang;
  const thisYear = Number(clock.today().slice(0, 4));
  const rows = tables.professionals
    .where(({ id, profession }) => mayWork(tables, id) && profession === asked.p_profession)
    .flatMap((professional) => {
      const profile = tables.profiles.get(professional.id);
      const career = careerRow(tables, professional, language);
      const workplace = tables.affiliations.find(
        ({ userId, status }) => userId === professional.id && status === 'CONFIRMED',
      );
      const specialty = specialties.get(professional.specialtyCode ?? '');
      const areaCodes = career.specialties.flatMap((entry) => entry.areas);
      const areas = [...specialties.values()]
        .flatMap((each) => each.areas)
        .filter(({ code }) => areaCodes.includes(code))
        .map((area) => area[language]);
      const organisation = tables.organisations.get(workplace?.organisationId)?.legalName;
      const said = plainText(
        [profile?.fullName, specialty?.[language], ...areas, organisation, career.tuvela_number].join(' '),
      );
      const isWanted =
        profile?.status === 'ACTIVE' &&
        words.every((word) => said.includes(word)) &&
        (!asked.p_specialty || professional.specialtyCode === asked.p_specialty) &&
        (!asked.p_area || areaCodes.includes(asked.p_area)) &&
        (!asked.p_org || workplace?.organisationId === asked.p_org) &&
        (!asked.p_zone || isWithin(professional.zoneCode, asked.p_zone));
      if (!isWanted) return [];
      const { practice_start_year: since } = career;
      return {
        user_id: professional.id,
        name: profile.fullName,
        photo_path: profile.photoPath,
        zone_label: zoneLabel(professional.zoneCode),
        tuvela_number: career.tuvela_number,
        profession: professional.profession,
        specialty: specialty ? { name: specialty[language] } : null,
        areas,
        organization: organisation ? { name: organisation } : null,
        experience: since
          ? { years: thisYear - since, estimated: career.practice_start_date === null }
          : null,
      };
    });
  return rows.sort((one, other) =>
    asked.p_sort === 'experience'
      ? (other.experience?.years ?? -1) - (one.experience?.years ?? -1)
      : one.name.localeCompare(other.name, 'fr'),
  );
}
