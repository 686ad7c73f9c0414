import type { World } from '../engine/world';
import { allergiesOf } from '../record/allergies';
import type { Tables } from '../tables';
import { allergiesAgainst, currentTreatments, haveSameIngredient } from './ingredients';
import { signedLinesOf } from './my_prescriptions';

/** Rules find what is written down; what they don't find may harm all the same. */
const limits = [
  "Cette aide ne connaît ni toutes les interactions ni toutes les allergies : elle ne dit pas qu'un médicament convient.",
];

function knownAllergies(tables: Tables, patientId: string): string {
  const known = allergiesOf(tables, patientId).map(({ substance }) => substance);
  return known.length > 0
    ? `Allergies notées : ${known.join(', ')}.`
    : "Aucune allergie n'est notée dans le dossier : posez la question.";
}

/** What speaks against medicines: an allergy, or another one with the same ingredient. */
function warningsAbout(tables: Tables, patientId: string, names: string[], taken: string[]): string[] {
  return names.flatMap((name, index) => [
    ...allergiesAgainst(tables, patientId, name).map(
      ({ substance }) => `${name} : allergie notée (${substance}).`,
    ),
    ...[...names.slice(0, index), ...taken]
      .filter((other) => haveSameIngredient(tables, name, other))
      .map((other) => `${name} : même principe actif que ${other}.`),
  ]);
}

/** What a prescriber has written so far, held against the record. */
export function prescriptionCheck({ tables }: World, patientId: string, input: string | null) {
  const names = (input ?? '').split(' ; ').filter(Boolean);
  const taken = currentTreatments(tables, patientId).map(({ medicationName }) => medicationName);
  return {
    alerts: warningsAbout(tables, patientId, names, taken),
    observations: [
      knownAllergies(tables, patientId),
      taken.length > 0 ? `Traitements en cours : ${taken.join(', ')}.` : 'Aucun traitement en cours noté.',
    ],
    checks: limits,
  };
}

/** What a patient takes, and how the last week went. */
export function treatmentInsight({ tables, clock }: World, patientId: string) {
  const plans = currentTreatments(tables, patientId);
  if (plans.length === 0) {
    return { observations: ["Aucun traitement n'est suivi ici : il n'y a rien à expliquer."] };
  }
  const since = clock.now({ days: -7 });
  const weekOf = (planId: string) =>
    tables.medicationDoses.where(
      (dose) =>
        dose.planId === planId &&
        dose.scheduledAt > since &&
        dose.scheduledAt < clock.now() &&
        dose.status !== 'CANCELLED',
    );
  const names = plans.map(({ medicationName }) => medicationName);
  return {
    alerts: [
      ...warningsAbout(tables, patientId, names, []),
      ...plans
        .filter(({ status }) => status === 'INTERRUPTION_REPORTED')
        .map(
          ({ medicationName }) => `${medicationName} : demandez à un professionnel avant de le reprendre.`,
        ),
    ],
    observations: plans.flatMap(({ id, medicationName }) => {
      const doses = weekOf(id);
      const taken = doses.filter(({ status }) => status === 'TAKEN' || status === 'TAKEN_LATE').length;
      return doses.length > 0
        ? `${medicationName} : ${taken} sur ${doses.length} notées comme prises en 7 jours.`
        : [];
    }),
    checks: limits,
    orientation: 'CONTACT_YOUR_DOCTOR',
  };
}

/** What was prescribed, in the prescriber's own words. */
export function prescriptionExplanation({ tables }: World, patientId: string, prescriptionId: string | null) {
  const isHers = tables.prescriptions.get(prescriptionId)?.patientId === patientId;
  const lines = prescriptionId && isHers ? signedLinesOf(tables, prescriptionId) : [];
  const ofThis = new Set(lines.map(({ id }) => id));
  const others = currentTreatments(tables, patientId)
    .filter(({ prescriptionItemId }) => !ofThis.has(prescriptionItemId ?? ''))
    .map(({ medicationName }) => medicationName);
  const names = lines.map(({ medicationName }) => medicationName);
  return {
    alerts: warningsAbout(tables, patientId, names, others),
    items: lines.map(({ medicationName, strength, doseText, frequencyText, durationDays }) =>
      [
        [medicationName, strength].filter(Boolean).join(' '),
        [doseText, frequencyText, durationDays && `pendant ${durationDays} jours`].filter(Boolean).join(', '),
      ].join(' : '),
    ),
    questions_to_ask_pharmacist: [
      'Puis-je le prendre avec mes autres médicaments ?',
      'Que faire si je l’oublie ?',
    ],
    checks: limits,
  };
}
