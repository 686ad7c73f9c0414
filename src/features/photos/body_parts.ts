import { type Wording, wordingIn } from '../../core/text/wording';

const sides: Wording[] = [
  ['Droit(e)', 'Right'],
  ['Gauche', 'Left'],
  ['Les deux', 'Both'],
];

const special: Readonly<Record<string, Wording[]>> = {
  EYE: sides,
  EAR: sides,
  NAIL: [
    ['Ongles des mains', 'Fingernails'],
    ['Ongles des pieds', 'Toenails'],
    ['Les deux', 'Both'],
  ],
  MOUTH: [
    ['Dents', 'Teeth'],
    ['Gencives', 'Gums'],
    ['Langue', 'Tongue'],
    ['Lèvres', 'Lips'],
    ['Intérieur des joues', 'Inner cheeks'],
    ['Palais', 'Palate'],
  ],
  SCALP: [
    ['Cuir chevelu', 'Scalp'],
    ['Cheveux', 'Hair'],
    ['Barbe / sourcils', 'Beard / eyebrows'],
  ],
  THROAT: [],
};

const general: Wording[] = [
  ['Visage', 'Face'],
  ['Front', 'Forehead'],
  ['Cou', 'Neck'],
  ['Nuque', 'Back of the neck'],
  ['Épaule droite', 'Right shoulder'],
  ['Épaule gauche', 'Left shoulder'],
  ['Bras droit', 'Right arm'],
  ['Bras gauche', 'Left arm'],
  ['Coude droit', 'Right elbow'],
  ['Coude gauche', 'Left elbow'],
  ['Avant-bras droit', 'Right forearm'],
  ['Avant-bras gauche', 'Left forearm'],
  ['Poignet droit', 'Right wrist'],
  ['Poignet gauche', 'Left wrist'],
  ['Main droite', 'Right hand'],
  ['Main gauche', 'Left hand'],
  ['Doigts', 'Fingers'],
  ['Poitrine', 'Chest'],
  ['Sein droit', 'Right breast'],
  ['Sein gauche', 'Left breast'],
  ['Ventre', 'Abdomen'],
  ['Nombril', 'Navel'],
  ['Dos (haut)', 'Upper back'],
  ['Dos (bas)', 'Lower back'],
  ['Aisselle droite', 'Right armpit'],
  ['Aisselle gauche', 'Left armpit'],
  ['Aine', 'Groin'],
  ['Fesses', 'Buttocks'],
  ['Organes génitaux', 'Genital area'],
  ['Cuisse droite', 'Right thigh'],
  ['Cuisse gauche', 'Left thigh'],
  ['Genou droit', 'Right knee'],
  ['Genou gauche', 'Left knee'],
  ['Jambe droite', 'Right leg'],
  ['Jambe gauche', 'Left leg'],
  ['Mollet droit', 'Right calf'],
  ['Mollet gauche', 'Left calf'],
  ['Cheville droite', 'Right ankle'],
  ['Cheville gauche', 'Left ankle'],
  ['Pied droit', 'Right foot'],
  ['Pied gauche', 'Left foot'],
  ['Orteils', 'Toes'],
  ['Plante du pied', 'Sole of the foot'],
  ['Tout le corps / plusieurs endroits', 'Whole body / several places'],
];

/** Where on the body it can be; nobody is asked where there is only one place. */
export const photoAreaBodyParts = (area: string): Wording[] => special[area] ?? general;

/** A part as it was stored, in the language of whoever chose it; words of her own stay as they are. */
export const bodyPartWording = (area: string, stored: string): Wording =>
  photoAreaBodyParts(area).find((part) => [wordingIn('fr', part), wordingIn('en', part)].includes(stored)) ??
  stored;
