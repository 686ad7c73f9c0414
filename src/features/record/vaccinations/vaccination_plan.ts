import { queryOptions } from '@tanstack/react-query';
import type {
  PlannedDoseStatus,
  VaccinationDoseRow,
  VaccinationPlanRow,
} from '../../../../contract/record/vaccinations';
import { callAppRpc } from '../../../core/backend/backend';
import { alsoKept, kindAbout } from '../../../core/offline/kept_copy';
import type { PickLocalized } from '../../../core/text/language';
import type { Format } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';

/** A plan in which both lists are there, if only empty ones. */
export type VaccinationPlan = VaccinationPlanRow & {
  doses: VaccinationDoseRow[];
  other_vaccinations: NonNullable<VaccinationPlanRow['other_vaccinations']>;
};

/** Every planned dose of a patient, and what else was given. */
export const vaccinationPlanProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['patient_vaccination_plan', patientId],
    queryFn: async (): Promise<VaccinationPlan> => {
      const plan = await callAppRpc('patient_vaccination_plan', { p_patient: patientId });
      return { ...plan, doses: plan.doses ?? [], other_vaccinations: plan.other_vaccinations ?? [] };
    },
  });

/** The same to be looked at. A family has its card with it without a network; on a professional's phone nothing stays. */
export const shownVaccinationPlanProvider = (patientId: string, isProfessional: boolean) =>
  alsoKept(isProfessional ? null : kindAbout('vacc', patientId), vaccinationPlanProvider(patientId));

export const doseStatuses = vocabulary<PlannedDoseStatus>({
  DONE: ['Fait', 'Done', 'teal'],
  DEFERRED: ['Reporté / contre-indiqué', 'Deferred / contraindicated', 'grey'],
  WAITING_PREVIOUS_DOSE: ['Après la dose précédente', 'After the previous dose', 'blue'],
  PAST_CATCH_UP_LIMIT: ['Âge limite de rattrapage dépassé', 'Past catch-up age limit', 'grey'],
  UPCOMING: ['À venir', 'Upcoming', 'blue'],
  DUE_SOON: ['Bientôt', 'Due soon', 'orange'],
  DUE: ['À faire maintenant', 'Due now', 'orange'],
  OVERDUE: ['En retard', 'Overdue', 'red'],
});

const deferralKinds = vocabulary({ CONTRAINDICATION: ['Contre-indication', 'Contraindication'] }, [
  'Report',
  'Deferral',
]);

/** The vaccine and which of its doses it is. */
export const doseTitle = (pickLocalized: PickLocalized, dose: VaccinationDoseRow): string =>
  `${pickLocalized(dose.name_fr, dose.name_en)} — ${dose.dose_label ?? `dose ${dose.dose_number}`}`;

/** Marks what nobody but the family says. */
export const declaredMark = (
  pickLocalized: PickLocalized,
  { verification }: { verification: string | null },
) => (verification === 'CONFIRMED' ? '' : ` (${pickLocalized('déclaré', 'declared')})`);

/** Everything there is to say about a dose, line by line. */
export function doseLines(pickLocalized: PickLocalized, format: Format, dose: VaccinationDoseRow): string {
  const { status, due_on, catch_up, given, deferral } = dose;
  const planned = `${pickLocalized('prévu le', 'planned')} ${format.date(due_on)}`;
  const lines = [
    `${doseStatuses.label(pickLocalized, status)} · ${planned}`,
    catch_up && pickLocalized('Rattrapage possible', 'Catch-up possible'),
    given &&
      [
        `${pickLocalized('Fait le', 'Given on')} ${format.date(given.on)}`,
        given.lot && `lot ${given.lot}`,
        given.center,
        given.by,
      ]
        .filter(Boolean)
        .join(' · ') + declaredMark(pickLocalized, given),
    deferral &&
      labelled(pickLocalized, deferralKinds.label(pickLocalized, deferral.kind), deferral.reason) +
        (deferral.until ? ` (${pickLocalized("jusqu'au", 'until')} ${format.date(deferral.until)})` : ''),
  ];
  return lines.filter(Boolean).join('\n');
}
