interface TrainingField {
  code: string;
  fr: string;
  en: string;
}

const field = (code: string, fr: string, en: string): TrainingField => ({ code, fr, en });

/** The fields of study in the order in which they are offered. */
export const trainingFields = [
  field('MEDICINE', 'Médecine', 'Medicine'),
  field('NURSING', 'Sciences infirmières', 'Nursing'),
  field('MIDWIFERY', 'Sage-femme / accoucheuse', 'Midwifery'),
  field('DENTISTRY', 'Médecine dentaire', 'Dentistry'),
  field('PHARMACY', 'Pharmacie', 'Pharmacy'),
  field('MEDICAL_LABORATORY', 'Techniques de laboratoire', 'Medical laboratory'),
  field('MEDICAL_IMAGING', 'Imagerie médicale', 'Medical imaging'),
  field('PHYSIOTHERAPY', 'Kinésithérapie et réadaptation', 'Physiotherapy and rehabilitation'),
  field('NUTRITION', 'Nutrition et diététique', 'Nutrition and dietetics'),
  field('PUBLIC_HEALTH', 'Santé publique et communautaire', 'Public and community health'),
  field('HEALTH_MANAGEMENT', 'Gestion des institutions de santé', 'Health facility management'),
  field('SANITATION', 'Hygiène et assainissement', 'Hygiene and sanitation'),
  field('FIRST_AID', 'Secourisme et transport sanitaire', 'First aid and patient transport'),
  field('OTHER', 'Autre', 'Other'),
];

const allFields = trainingFields.map(({ code }) => code);
const taughtAtInstitutes = allFields.filter((code) => !['MEDICINE', 'DENTISTRY', 'FIRST_AID'].includes(code));

interface DiplomaType extends TrainingField {
  /** What it stands for: the end of a school, a degree, a specialisation. */
  nature: 'SECONDARY' | 'DEGREE' | 'SPECIALISATION' | 'CERTIFICATE' | 'OTHER';
  fields: string[];
}

const diploma = (
  nature: DiplomaType['nature'],
  code: string,
  fr: string,
  en: string,
  ...fields: string[]
): DiplomaType => ({ code, fr, en, nature, fields });

export const diplomaTypes = [
  diploma('DEGREE', 'DOCTOR_OF_MEDICINE', 'Docteur en médecine', 'Doctor of medicine', 'MEDICINE'),
  diploma('SPECIALISATION', 'MEDICAL_SPECIALIST', 'Médecin spécialiste', 'Medical specialist', 'MEDICINE'),
  diploma('DEGREE', 'DENTIST', 'Chirurgien-dentiste', 'Dental surgeon', 'DENTISTRY'),
  diploma('DEGREE', 'PHARMACIST', 'Pharmacien', 'Pharmacist', 'PHARMACY'),
  diploma('SECONDARY', 'A3', 'Diplôme A3', 'A3 diploma', 'NURSING', 'MIDWIFERY'),
  diploma(
    'SECONDARY',
    'A2',
    'Diplôme A2 (école secondaire)',
    'A2 diploma (secondary school)',
    ...taughtAtInstitutes,
  ),
  diploma('DEGREE', 'A1', 'Graduat (A1)', 'Three-year degree (A1)', ...taughtAtInstitutes),
  diploma('DEGREE', 'L2', 'Licence (L2)', 'Five-year degree (L2)', ...taughtAtInstitutes),
  diploma('DEGREE', 'LICENCE_LMD', 'Licence (LMD)', "Bachelor's degree", ...allFields),
  diploma('DEGREE', 'MASTER', 'Master', "Master's degree", ...allFields),
  diploma('DEGREE', 'PHD', 'Doctorat (PhD)', 'Doctorate (PhD)', ...allFields),
  diploma('CERTIFICATE', 'CERTIFICATE', 'Attestation ou certificat', 'Certificate', ...allFields),
  diploma('OTHER', 'OTHER', 'Autre diplôme', 'Other diploma', ...allFields),
];
