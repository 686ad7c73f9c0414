import IcOutlineBloodtype from '~icons/ic/outline-bloodtype';
import IcOutlineContactEmergency from '~icons/ic/outline-contact-emergency';
import IcOutlineLocationOn from '~icons/ic/outline-location-on';
import IcOutlinePhone from '~icons/ic/outline-phone';
import { unitOf } from '../../../contract/measurements/measurement_types';
import { shortestPerson } from '../../../contract/profile';
import type { AnswersTo } from '../../core/form/answers';
import { addressQuestion, contactPersonQuestions, phoneQuestion } from '../../core/form/contact_questions';
import type { Questions } from '../../core/form/form_item';
import { textOf } from '../../core/form/text_answer';
import { vital, vitalProblem } from '../../core/patient/vital_questions';
import { nationalityChoices } from '../../core/reference/nationalities';
import { parseDecimalField } from '../../core/text/numbers';
import type { Wording } from '../../core/text/wording';
import { HomeZone } from './home_zone';

const invalid: Wording = ['Valeur invalide', 'Invalid value'];

/** Of a grown person, who weighs more than a newborn. */
const bodyMeasurement = <Name extends string>(name: Name, type: 'HEIGHT' | 'BODY_WEIGHT', lowest: number) => {
  const asked = vital(name, type);
  return {
    ...asked,
    check: (text: string) =>
      (parseDecimalField(text) ?? 0) < lowest || vitalProblem({ type, unit: unitOf(type) }, text)
        ? invalid
        : null,
  };
};

const bloodGroups = ['A+', 'A-', 'B+', 'B-', 'AB+', 'AB-', 'O+', 'O-'];

export type PersonalAnswers = AnswersTo<ReturnType<typeof personalQuestions>>;

/** What somebody can change of herself. The record's own questions are only asked of who has one. */
export const personalQuestions = (hasRecord: boolean, isBloodGroupVerified: boolean) =>
  [
    {
      kind: 'section',
      icon: <IcOutlinePhone />,
      title: ['Coordonnées', 'Contact details'],
      items: [
        phoneQuestion,
        {
          kind: 'select',
          name: 'nationality',
          label: ['Nationalité', 'Nationality'],
          options: nationalityChoices,
        },
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlineLocationOn />,
      title: ['Adresse de résidence', 'Home address'],
      when: () => hasRecord,
      items: [
        { kind: 'own', name: 'zone', view: <HomeZone />, read: (value) => textOf(value) || null },
        {
          kind: 'text',
          name: 'addressDetail',
          label: ['Quartier / Avenue', 'Neighbourhood / Avenue'],
          most: 200,
        },
        addressQuestion,
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlineContactEmergency />,
      title: ['Personne à contacter', 'Contact person'],
      when: () => hasRecord,
      items: contactPersonQuestions,
    },
    {
      kind: 'section',
      icon: <IcOutlineBloodtype />,
      title: ['Mensurations et groupe sanguin', 'Body measurements and blood group'],
      when: () => hasRecord,
      items: [
        bodyMeasurement('height', 'HEIGHT', shortestPerson),
        bodyMeasurement('weight', 'BODY_WEIGHT', 1),
        {
          kind: 'select',
          name: 'bloodGroup',
          label: ['Groupe sanguin', 'Blood group'],
          options: Object.fromEntries(bloodGroups.map((group) => [group, group])),
          locked: isBloodGroupVerified
            ? [
                'Vérifié par un soignant : ne peut plus être modifié ici',
                'Verified by a clinician: cannot be changed here',
              ]
            : undefined,
        },
        {
          kind: 'note',
          text: ['déclaré, non vérifié', 'reported, not verified'],
          when: () => !isBloodGroupVerified,
        },
      ],
    },
  ] as const satisfies Questions;
