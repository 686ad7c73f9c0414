import { plainText } from '../geo/zones/plain_text';
import { trainingFields } from './training';

interface TrainingUnit {
  code: string;
  name: string;
  kind: 'FACULTY' | 'SCHOOL' | 'SECTION';
  /** What is taught there; anything when it is empty. */
  fields: string[];
}

export interface TrainingInstitution {
  code: string;
  name: string;
  acronym: string | null;
  city: string;
  kind: 'UNIVERSITY' | 'INSTITUTE' | 'SCHOOL';
  /** Official are those that the Order of Physicians or the ministry has published as recognised. */
  status: 'OFFICIAL' | 'TO_CONFIRM';
  units: TrainingUnit[];
}

type Unit = Omit<TrainingUnit, 'code'>;

const faculty = (name: string, ...fields: string[]): Unit => ({ name, kind: 'FACULTY', fields });
const medicine = faculty(
  'Faculté de médecine',
  'MEDICINE',
  'PHYSIOTHERAPY',
  'DENTISTRY',
  'PUBLIC_HEALTH',
  'OTHER',
);
const medicineAndPharmacy = faculty(
  'Faculté de médecine et pharmacie',
  'MEDICINE',
  'PHARMACY',
  'PUBLIC_HEALTH',
  'OTHER',
);
const pharmacy = faculty('Faculté des sciences pharmaceutiques', 'PHARMACY');
const publicHealth: Unit = {
  name: 'École de santé publique',
  kind: 'SCHOOL',
  fields: ['PUBLIC_HEALTH', 'OTHER'],
};

/** The sections of an institute are named like the fields that they teach. */
const sections = (...fields: string[]): Unit[] =>
  trainingFields
    .filter(({ code }) => fields.includes(code))
    .map(({ code, fr }) => ({ name: fr, kind: 'SECTION', fields: [code] }));

const institution =
  (kind: TrainingInstitution['kind'], status: TrainingInstitution['status']) =>
  (name: string, acronym: string | null, city: string, ...units: Unit[]): TrainingInstitution => {
    const code = plainText(acronym ?? name)
      .toUpperCase()
      .replaceAll(' ', '_');
    return {
      code,
      name,
      acronym,
      city,
      kind,
      status,
      units: units.map((unit, index) => ({ ...unit, code: `${code}_${index + 1}` })),
    };
  };

const university = institution('UNIVERSITY', 'OFFICIAL');
const institute = institution('INSTITUTE', 'OFFICIAL');
const unconfirmedInstitute = institution('INSTITUTE', 'TO_CONFIRM');
const school = institution('SCHOOL', 'OFFICIAL');
const unconfirmedSchool = institution('SCHOOL', 'TO_CONFIRM');

export const trainingInstitutions = [
  university('Université de Kinshasa', 'UNIKIN', 'Kinshasa', medicine, pharmacy, publicHealth),
  university('Université de Lubumbashi', 'UNILU', 'Lubumbashi', medicine, pharmacy, publicHealth),
  university('Université de Kisangani', 'UNIKIS', 'Kisangani', medicineAndPharmacy),
  university('Université officielle de Bukavu', 'UOB', 'Bukavu', medicineAndPharmacy),
  university('Université catholique de Bukavu', 'UCB', 'Bukavu', medicine),
  university('Université évangélique en Afrique', 'UEA', 'Bukavu', medicine),
  university('Université de Goma', 'UNIGOM', 'Goma', medicine),
  university('Université libre des pays des Grands Lacs', 'ULPGL', 'Goma', medicine),
  university('Université catholique du Graben', 'UCG', 'Butembo', medicine),
  university('Université protestante au Congo', 'UPC', 'Kinshasa', medicine),
  university('Université Simon Kimbangu', 'USK', 'Kinshasa', medicine),
  university('Université officielle de Mbujimayi', 'UOM', 'Mbuji-Mayi', medicine),
  university('Université de Mbujimayi', 'UM', 'Mbuji-Mayi', medicine),
  university('Université Notre-Dame du Kasayi', 'UKA', 'Kananga', medicine),
  university('Université Notre-Dame de Tshumbe', 'UNITSHU', 'Tshumbe', medicine),
  university('Université Kongo', 'UK', 'Mbanza-Ngungu', medicine),
  university('Université Président Joseph Kasa-Vubu', 'UKV', 'Boma', medicine),
  university('Université de Kikwit', 'UNIKIK', 'Kikwit', medicine),
  university('Université de Bandundu', 'UNIBAND', 'Bandundu', medicine),
  university('Université de Mbandaka', 'UNIMBA', 'Mbandaka', medicine),
  university('Université de Kindu', 'UNIKI', 'Kindu', medicine),
  university("Université de l'Uélé", 'UNIUELE', 'Isiro', medicine),
  university('Université de Kolwezi', 'UNIKOL', 'Kolwezi', medicine),
  university('Université Nouveaux Horizons', 'UNH', 'Lubumbashi', medicine),
  institute(
    'Institut supérieur des techniques médicales de Kinshasa',
    'ISTM-Kinshasa',
    'Kinshasa',
    ...sections(
      'NURSING',
      'MIDWIFERY',
      'PHARMACY',
      'MEDICAL_LABORATORY',
      'MEDICAL_IMAGING',
      'PHYSIOTHERAPY',
      'NUTRITION',
      'PUBLIC_HEALTH',
      'HEALTH_MANAGEMENT',
      'SANITATION',
    ),
  ),
  institute('Institut supérieur des techniques médicales de Mbujimayi', 'ISTM-Mbujimayi', 'Mbuji-Mayi'),
  institute('Institut supérieur des techniques médicales de Tshilenge', 'ISTM-Tshilenge', 'Tshilenge'),
  unconfirmedInstitute(
    'Institut supérieur des techniques médicales de Mbandaka',
    'ISTM-Mbandaka',
    'Mbandaka',
    ...sections('NURSING', 'MIDWIFERY', 'HEALTH_MANAGEMENT'),
  ),
  unconfirmedInstitute('Institut supérieur des techniques médicales de Bukavu', 'ISTM-Bukavu', 'Bukavu'),
  unconfirmedInstitute('Institut supérieur des techniques médicales de Goma', 'ISTM-Goma', 'Goma'),
  unconfirmedInstitute('Institut supérieur des techniques médicales de Kananga', 'ISTM-Kananga', 'Kananga'),
  unconfirmedInstitute(
    'Institut supérieur des techniques médicales de Kisangani',
    'ISTM-Kisangani',
    'Kisangani',
  ),
  unconfirmedInstitute(
    'Institut supérieur des techniques médicales de Lubumbashi',
    'ISTM-Lubumbashi',
    'Lubumbashi',
  ),
  unconfirmedInstitute('Institut supérieur des techniques médicales de Nyankunde', 'ISTM-Nyankunde', 'Bunia'),
  school("Institut national pilote d'enseignement des sciences de santé", 'INPESS', 'Kinshasa'),
  unconfirmedSchool(
    'Institut technique médical Bonzola',
    null,
    'Mbuji-Mayi',
    ...sections('NURSING', 'MIDWIFERY', 'MEDICAL_LABORATORY'),
  ),
  unconfirmedSchool('Institut technique médical de Dibindi', null, 'Mbuji-Mayi'),
  unconfirmedSchool('Institut technique médical de Kinkanda', null, 'Matadi'),
  unconfirmedSchool('Institut technique médical officiel de Bunia', null, 'Bunia'),
];
