import { expect, test } from 'vitest';
import { allergiesLike } from './allergies_like';

const cases: [substance: string, against: string[], notAgainst: string[]][] = [
  [
    'Pénicilline',
    ['Amoxicilline 500 mg', 'Amoxiclav', 'Benzylpénicilline', 'Ampicilline + cloxacilline', 'Ampiclox'],
    ['Ceftriaxone', 'Érythromycine', 'Paracétamol'],
  ],
  ['amoxicilline', ['Phénoxyméthylpénicilline'], ['Azithromycine']],
  ['Péniciline', ['Amoxicilline'], ['Ciprofloxacine']],
  ['Bêta-lactamines', ['Amoxicilline', 'Céfixime'], ['Ciprofloxacine']],
  ['Céphalosporines', ['Ceftriaxone', 'Céfalexine'], ['Amoxicilline']],
  [
    'Sulfamides',
    ['Cotrimoxazole', 'Sulfadoxine + pyriméthamine'],
    ['Sulfate ferreux + acide folique', 'Sulfate de zinc'],
  ],
  [
    'Aspirine',
    ['Acide acétylsalicylique', 'Ibuprofène', 'Diclofenac', 'Nimésulide'],
    ['Paracétamol', 'Acide folique', 'Prednisolone'],
  ],
  ['Acide acétylsalicylique', ['Ibuprofen'], ['Acide folique']],
  ['Anti-inflammatoires', ['Kétoprofène'], ['Antidote', 'Antipaludique']],
  ['Captopril', ['Énalapril'], ['Amlodipine']],
  ['Quinine', ['Quinine 300 mg'], ['Ciprofloxacine']],
  ['Indométhacine', ['Ibuprofène'], ['Clindamycine']],
  ['Spiramycine', ['Azithromycine'], ['Gentamicine', 'Clindamycine']],
  // Nothing in their names tells them from others but all of it.
  ['Chlorure de potassium', ['Potassium (chlorure)'], ['Chlorure de sodium', 'Potassium phosphate']],
  ['Calcium', ['Carbonate de calcium'], ['Sodium']],
  ['Arachide', [], ['Amoxicilline']],
];

test.each(cases)(
  'an allergy to "%s" speaks against its whole family, and nothing else',
  (substance, against, not) => {
    const allergies = [{ substance }];
    const isAgainst = (medicine: string) => allergiesLike(medicine, allergies).length > 0;
    expect([...against, ...not].filter(isAgainst)).toEqual(against);
  },
);
