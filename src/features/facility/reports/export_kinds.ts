import type { ExportKind } from '../../../../contract/facility/exports';
import { vocabulary } from '../../../core/text/vocabulary';

/** The documents that a facility makes of its own data. */
const madeHere = {
  IDENTITY_SHEET: ["Fiche d'identification", 'Identity sheet'],
  SERVICES: ['Liste des services', 'Services list'],
  STAFF_LIST: ['Personnel déclaré', 'Declared staff'],
  DOCUMENTS_STATUS: ['État des pièces justificatives', 'Documents status'],
  BEDS: ['Capacités et lits', 'Capacity and beds'],
  TRAINEESHIP: ['Stagiaires', 'Trainees'],
} as const;

export const exportKinds = vocabulary<ExportKind>(
  { ...madeHere, PERIODIC_REPORT: ['Rapport périodique', 'Periodic report'] },
  'PERIODIC_REPORT',
);

/** A periodic report comes from the page that shows its figures. */
export const offeredKinds = madeHere;
