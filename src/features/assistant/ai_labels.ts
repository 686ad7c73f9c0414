import type { Orientation } from '../../../contract/assistant';
import type { Wording } from '../../core/text/wording';

const sections: Record<string, Wording> = {
  summary: ['En résumé', 'Summary'],
  alerts: ['Alertes à vérifier', 'Alerts to check'],
  orientation: ['Orientation', 'Guidance'],
  checks: ['Points à vérifier', 'Points to check'],
  items: ['Détail', 'Details'],
  observations: 'Observations',
  trends: ['Tendances', 'Trends'],
  recommendations: ['Recommandations', 'Recommendations'],
  questions_to_ask_doctor: ['Questions à poser au médecin', 'Questions for your doctor'],
  questions_to_ask_pharmacist: ['Questions à poser au pharmacien', 'Questions for the pharmacist'],
  photo_tips: ['Conseils pour la photo', 'Photo tips'],
  details_to_add: ['Informations à ajouter', 'Details to add'],
};

const triages: Record<Orientation, Wording> = {
  EMERGENCY: ['Urgence : appelez les secours', 'Emergency: call for help'],
  SEE_DOCTOR_SOON: ['Consultez un médecin rapidement', 'See a doctor soon'],
  CONTACT_YOUR_DOCTOR: ['Contactez votre médecin', 'Contact your doctor'],
  SELF_CARE_ADVICE: ['Conseils de suivi à la maison', 'Self-care advice'],
};

/** A model may answer any word, also one that every object knows. */
const labelIn = (table: Record<string, Wording>, code: string): Wording | undefined =>
  Object.hasOwn(table, code) ? table[code] : undefined;

export const aiSectionLabel = (key: string): Wording => labelIn(sections, key) ?? key.replaceAll('_', ' ');

export const aiTriageLabel = (text: string): Wording => labelIn(triages, text) ?? text;
