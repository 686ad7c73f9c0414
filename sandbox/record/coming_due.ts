import { fullAge } from '../../contract/family';
import type { PlannedDoseStatus } from '../../contract/record/vaccinations';
import { addYears, daysBetween } from '../engine/days';
import { isNight } from '../engine/night';
import type { World } from '../engine/world';
import type { Row } from '../tables';
import { plannedDoses } from './vaccinations';

/** What is told of a dose in each of these states. */
const vaccinationNews: Record<'notifVaccinationUpcoming' | 'notifVaccinationOverdue', PlannedDoseStatus[]> = {
  notifVaccinationUpcoming: ['DUE_SOON', 'DUE'],
  notifVaccinationOverdue: ['OVERDUE'],
};

/** How many days before somebody comes of age her parents hear of it. */
const majorityNotice = 30;

/** What becomes due with a child's age, and hasn't been told yet; from now on it counts as told. */
function untold(world: World, patient: Readonly<Row<'patients'>>) {
  const { tables, clock } = world;
  const isNew = (what: string) => {
    const id = `${patient.id} ${what}`;
    if (tables.childReminders.get(id)) return false;
    tables.childReminders.insert({ id, at: clock.now() });
    return true;
  };
  const doses = plannedDoses(world, patient);
  const ofDoses = (['notifVaccinationUpcoming', 'notifVaccinationOverdue'] as const).filter((titleKey) => {
    const due = doses.filter(({ status }) => vaccinationNews[titleKey].some((each) => each === status));
    // One word for all that are new on the same day.
    return due.filter((dose) => isNew(`${titleKey} ${dose.vaccine_code} ${dose.dose_number}`)).length > 0;
  });
  const left = daysBetween(clock.today(), addYears(patient.dateOfBirth, fullAge));
  const isComingOfAge = left > 0 && left <= majorityNotice && isNew('MAJORITY');
  return [
    ...ofDoses.map((titleKey) => ({ category: 'VACCINATION_REMINDER', titleKey }) as const),
    ...(isComingOfAge ? [{ category: 'ACCOUNT', titleKey: 'notifMinorMajority' } as const] : []),
  ];
}

const children = ({ tables, clock }: World) =>
  tables.patients.where(
    ({ id, dateOfBirth, hasDied }) =>
      !hasDied &&
      clock.ageOf(dateOfBirth) < fullAge &&
      tables.guardianships.find((link) => link.patientId === id && link.status === 'VERIFIED') !== undefined,
  );

/** Tells parents once of each vaccination that is near or late, and of the day on which a record changes hands. */
export function tellWhatComesDue(world: World): void {
  if (isNight(world)) return;
  for (const child of children(world)) {
    for (const news of untold(world, child)) world.notifyGuardians(child.id, news);
  }
}

/** What was due before the first start was told at its time. */
export function seedComingDue(world: World): void {
  for (const child of children(world)) untold(world, child);
}
