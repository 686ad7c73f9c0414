import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { PhotoCase } from './tables';

export const seedPhotoCaseId = (name: string): string => seedId(`photo case ${name}`);

/** Skin with a wound of that size, drawn, since there is no photo that could stand here. */
const drawnWound = (radius: number): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="800"><rect width="600" height="800" fill="#9a6446"/><ellipse cx="300" cy="400" rx="${radius * 1.3}" ry="${radius}" fill="#a8433a" stroke="#7b4a35" stroke-width="18"/></svg>`;

/** A wound that heals, which waits for an opinion, and a rash that has one. */
export function seedPhotoCases(world: World): void {
  const { tables, clock, files } = world;
  const patientId = seedId('patient PATIENT');

  const openCase = (name: string, days: number, photos: number[], details: Partial<PhotoCase>) => {
    const { id } = tables.photoCases.insert({
      id: seedPhotoCaseId(name),
      patientId,
      status: 'OPEN',
      area: 'SKIN',
      bodySite: null,
      description: null,
      reviewerUserId: seedUserId('DOCTOR'),
      sentAt: clock.now({ days: 1 - days }),
      reviewNote: null,
      reviewedAt: null,
      createdAt: clock.now({ days: -days }),
      ...details,
    });
    for (const [index, radius] of photos.entries()) {
      const path = `${patientId}/${id}/${index}.jpg`;
      const takenAt = clock.now({ days: index * 2 - days });
      const ownerId = seedUserId('PATIENT');
      const kept = { contentType: 'image/svg+xml', cacheControl: 'max-age=3600', createdAt: takenAt };
      files.add({ bucket: 'dermatology-images', path, ownerId, ...kept }, Buffer.from(drawnWound(radius)));
      tables.casePhotos.insert({ caseId: id, path, source: 'CAMERA', takenAt });
    }
  };

  openCase('rash', 40, [30], {
    status: 'REVIEWED',
    bodySite: 'Avant-bras gauche',
    description: 'Plaque qui démange depuis une semaine',
    reviewNote: "Eczéma de contact. Évitez le nouveau savon et refaites une photo s'il s'étend.",
    reviewedAt: clock.now({ days: -38 }),
  });
  openCase('wound', 6, [120, 90, 60], {
    status: 'AWAITING_REVIEW',
    area: 'WOUND',
    bodySite: 'Genou droit',
    description: "Chute à moto il y a six jours, ça suinte moins qu'au début",
  });
}
