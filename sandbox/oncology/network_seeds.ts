/*
 * Opens accounts for two oncologists, each with a career and a workplace, and gives consultation
 * hours to the first. The account is opened before the career, which is stored under the same id.
 */
import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { specialties } from '../reference/specialties';

export const seedOncologistId = (firstName: string): string => seedId(`user oncologist ${firstName}`);

/** Two oncologists; the second one has published no hours, so that nobody can book her. */
export function seedOncologists(world: World): void {
  const { tables, clock } = world;
  const oncologist = (
    names: [last: string, middle: string, first: string],
    phone: string,
    organisationId: string,
    zoneCode: string,
    areas: string[],
    practisesFor: number,
  ) => {
    // Made from the first name alone, so two oncologists need different ones.
    const id = seedOncologistId(names[2]);
    openProfessional(world, {
      id,
      kind: 'DOCTOR',
      names,
      phone,
      daysAgo: 190,
      licenseNumber: `CNOM-${phone.slice(-5)}`,
      licensingBody: "Conseil national de l'Ordre des médecins (CNOM)",
      specialtyCode: 'ONCOLOGY',
      zoneCode,
      worksAt: [{ organisationId, initiatedBy: 'PROFESSIONAL' }],
    });
    // Areas are given by their English names; one that the reference list doesn't have is silently
    // left out.
    const known = specialties.get('ONCOLOGY')?.areas.filter(({ en }) => areas.includes(en)) ?? [];
    // The start year is counted back from the clock: in 2030, 14 years of practice give 2016.
    tables.careers.insert({
      id,
      practiceStartDate: null,
      practiceStartYear: Number(clock.today().slice(0, 4)) - practisesFor,
      specialties: [{ code: 'ONCOLOGY', is_primary: true, areas: known.map(({ code }) => code) }],
      education: [],
      otherWorkplaces: [],
      mainWorkplace: organisationId,
    });
    return id;
  };
  // The text has to match the one the organisation's own id is made from.
  const hospital = seedId('organisation HOSPITAL');
  const divine = oncologist(
    ['Kiala', 'Mbemba', 'Divine'],
    '+243820000051',
    hospital,
    'CD-KN-GOM',
    ['Chemotherapy', 'Palliative care'],
    14,
  );
  oncologist(
    ['Kabongo', 'Tshiala', 'Emmanuel'],
    '+243820000052',
    seedId('organisation Hôpital Tumaini la Kusini'),
    'CD-HK-LUB',
    ['Chemotherapy'],
    6,
  );
  // Open on all seven days, so the search for a free slot doesn't depend on the weekday on which
  // the world starts.
  for (const weekday of [1, 2, 3, 4, 5, 6, 7]) {
    tables.consultationPeriods.insert({
      id: seedId(`period ${divine} ${weekday}`),
      userId: divine,
      weekday,
      start: '09:00',
      end: '13:00',
      facility: 'Hôpital Elikya',
      modes: ['IN_PERSON', 'VIDEO'],
    });
  }
}
