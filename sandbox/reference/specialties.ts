interface Named {
  fr: string;
  en: string;
}

export interface Specialty extends Named {
  code: string;
  /** Recognised are those that are a specialty themselves. */
  areas: (Named & { code: string; recognized: boolean })[];
}

/** Reads "Asthme / Asthma; Vaccins / Vaccines". */
function areasOf(code: string, names: string): Specialty['areas'] {
  return names.split(';').map((name, index) => {
    const [fr = '', en = fr] = name.split(' / ').map((part) => part.trim());
    const recognized = catalogue.some(([, specialty]) => specialty === fr);
    return { code: `${code}_${index + 1}`, fr, en, recognized };
  });
}

const catalogue: [code: string, french: string, english: string, areas?: string][] = [
  [
    'GENERAL_MEDICINE',
    'Médecine générale',
    'General medicine',
    'Médecine de famille / Family medicine; Paludisme / Malaria; VIH et tuberculose / HIV and tuberculosis; Hypertension et diabète / Hypertension and diabetes; Échographie de premier recours / First-line ultrasound',
  ],
  [
    'PATHOLOGY',
    'Anatomie pathologique',
    'Pathology',
    'Cytologie / Cytology; Cancers du sein et du col / Breast and cervical cancer',
  ],
  [
    'ANESTHESIOLOGY',
    'Anesthésie-réanimation',
    'Anaesthesia and intensive care',
    'Anesthésie obstétricale / Obstetric anaesthesia; Anesthésie de l’enfant / Paediatric anaesthesia; Traitement de la douleur / Pain treatment',
  ],
  [
    'CLINICAL_BIOLOGY',
    'Biologie clinique',
    'Clinical biology',
    'Microbiologie / Microbiology; Transfusion / Transfusion',
  ],
  [
    'CARDIOLOGY',
    'Cardiologie',
    'Cardiology',
    'Hypertension artérielle / High blood pressure; Insuffisance cardiaque / Heart failure; Échocardiographie / Echocardiography; Cardiopathies de l’enfant / Heart disease in children',
  ],
  [
    'GENERAL_SURGERY',
    'Chirurgie générale',
    'General surgery',
    'Chirurgie digestive / Digestive surgery; Chirurgie du goitre / Goitre surgery; Cœlioscopie / Keyhole surgery',
  ],
  [
    'PEDIATRIC_SURGERY',
    'Chirurgie pédiatrique',
    'Paediatric surgery',
    'Malformations congénitales / Birth defects',
  ],
  [
    'PLASTIC_SURGERY',
    'Chirurgie plastique',
    'Plastic surgery',
    'Brûlures / Burns; Fentes labiales et palatines / Cleft lip and palate',
  ],
  [
    'DERMATOLOGY',
    'Dermatologie-vénéréologie',
    'Dermatology and venereology',
    'Lèpre et ulcère de Buruli / Leprosy and Buruli ulcer; Albinisme / Albinism',
  ],
  [
    'ENDOCRINOLOGY',
    'Endocrinologie et diabétologie',
    'Endocrinology and diabetes',
    'Diabète / Diabetes; Thyroïde / Thyroid; Pied diabétique / Diabetic foot',
  ],
  [
    'GASTROENTEROLOGY',
    'Gastro-entérologie',
    'Gastroenterology',
    'Hépatites / Hepatitis; Endoscopie / Endoscopy',
  ],
  [
    'GYNECOLOGY_OBSTETRICS',
    'Gynécologie-obstétrique',
    'Gynaecology and obstetrics',
    'Grossesse à risque / High-risk pregnancy; Fistules obstétricales / Obstetric fistula; Infertilité / Infertility; Planification familiale / Family planning; Violences sexuelles / Sexual violence',
  ],
  ['HEMATOLOGY', 'Hématologie', 'Haematology', 'Drépanocytose / Sickle cell disease'],
  [
    'INFECTIOUS_DISEASES',
    'Maladies infectieuses et tropicales',
    'Infectious and tropical diseases',
    'Fièvres hémorragiques / Haemorrhagic fevers; Maladie du sommeil / Sleeping sickness; VIH / HIV; Mpox',
  ],
  [
    'INTERNAL_MEDICINE',
    'Médecine interne',
    'Internal medicine',
    'Cardiologie / Cardiology; Néphrologie / Nephrology; Rhumatologie / Rheumatology; Maladies chroniques de l’adulte / Chronic disease in adults',
  ],
  [
    'PHYSICAL_MEDICINE',
    'Médecine physique et réadaptation',
    'Physical medicine and rehabilitation',
    'Appareillage / Prosthetics and orthotics; Réadaptation après un AVC / Rehabilitation after a stroke',
  ],
  [
    'EMERGENCY_MEDICINE',
    "Médecine d'urgence",
    'Emergency medicine',
    'Traumatismes / Trauma; Régulation médicale / Medical dispatch',
  ],
  ['NEPHROLOGY', 'Néphrologie', 'Nephrology', 'Hémodialyse / Haemodialysis'],
  [
    'NEUROSURGERY',
    'Neurochirurgie',
    'Neurosurgery',
    'Hydrocéphalie / Hydrocephalus; Traumatismes du crâne / Head injuries',
  ],
  [
    'NEUROLOGY',
    'Neurologie',
    'Neurology',
    'Épilepsie / Epilepsy; Konzo; Accident vasculaire cérébral / Stroke',
  ],
  ['ONCOLOGY', 'Oncologie', 'Oncology', 'Chimiothérapie / Chemotherapy; Soins palliatifs / Palliative care'],
  [
    'OPHTHALMOLOGY',
    'Ophtalmologie',
    'Ophthalmology',
    'Cataracte / Cataract; Glaucome / Glaucoma; Onchocercose / River blindness',
  ],
  [
    'ENT',
    'Oto-rhino-laryngologie (ORL)',
    'Ear, nose and throat (ENT)',
    'Surdité de l’enfant / Deafness in children',
  ],
  [
    'ORTHOPEDICS',
    'Orthopédie-traumatologie',
    'Orthopaedics and traumatology',
    'Fractures; Pied bot / Club foot',
  ],
  [
    'PEDIATRICS',
    'Pédiatrie',
    'Paediatrics',
    'Néonatologie / Neonatology; Malnutrition; Drépanocytose de l’enfant / Sickle cell disease in children; Asthme / Asthma',
  ],
  ['PULMONOLOGY', 'Pneumologie', 'Pulmonology', 'Tuberculose / Tuberculosis; Asthme / Asthma'],
  ['PSYCHIATRY', 'Psychiatrie', 'Psychiatry', 'Psychotraumatismes / Psychological trauma; Addictions'],
  [
    'RADIOLOGY',
    'Radiologie et imagerie médicale',
    'Radiology and medical imaging',
    'Échographie / Ultrasound; Scanner / CT scan',
  ],
  ['RHEUMATOLOGY', 'Rhumatologie', 'Rheumatology', 'Arthrose / Osteoarthritis'],
  ['PUBLIC_HEALTH', 'Santé publique', 'Public health', 'Épidémiologie / Epidemiology; Vaccination'],
  ['UROLOGY', 'Urologie', 'Urology', 'Prostate; Calculs urinaires / Urinary stones'],
];

/** The medical specialties in the order in which they are offered, the general one first. */
export const specialties = new Map<string, Specialty>(
  catalogue.map(([code, fr, en, areas]) => [
    code,
    { code, fr, en, areas: areas ? areasOf(code, areas) : [] },
  ]),
);
