/** The names of the medical specialties that the people of the story have, by code. */
export const specialties: Record<string, { fr: string; en: string }> = {
  GENERAL_MEDICINE: { fr: 'Médecine générale', en: 'General medicine' },
  CARDIOLOGY: { fr: 'Cardiologie', en: 'Cardiology' },
  GYNECOLOGY_OBSTETRICS: { fr: 'Gynécologie-obstétrique', en: 'Gynaecology and obstetrics' },
};
