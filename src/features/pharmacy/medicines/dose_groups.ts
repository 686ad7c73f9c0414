import type { MedicationDoseRow } from '../../../../contract/pharmacy/my_medicines';
import { isOpenDose } from '../../../../contract/workspace/nursing';
import { localTime, realTime, serverNow } from '../../../core/state/server_clock';
import type { Wording } from '../../../core/text/wording';
import { allergyWarning, isDue } from '../dose_words';
import type { FollowedPlan } from './my_medicines';

export interface DoseGroup {
  name: 'allergy' | 'now' | 'later' | 'interrupted' | 'missed' | 'recorded';
  title: Wording;
  /** What she must know before she takes one of these. */
  warning?: Wording;
  doses: MedicationDoseRow[];
}

/**
 * The doses of a day, in the order in which they come: what is to be taken now, and never tonight's before it. A
 * forgotten dose isn't to be taken any more once the next of the same medicine is nearer, or was taken early: somebody
 * would take both at once. Nor is one of a medicine that has harmed her, or against which an allergy speaks: those stand
 * just below what she can take. What comes after midnight only tells that, until it is due itself. What was recorded
 * since the page has opened stays where it was pressed, or the next dose would slide under the finger.
 */
export function doseGroups(
  doses: readonly MedicationDoseRow[],
  plans: readonly Pick<FollowedPlan, 'id' | 'status' | 'allergies'>[],
  now = serverNow().getTime(),
  places: ReadonlyMap<string, DoseGroup['name']> = new Map(),
): DoseGroup[] {
  const isInterrupted = ({ plan_id }: MedicationDoseRow) =>
    plans.some(({ id, status }) => id === plan_id && status === 'INTERRUPTION_REPORTED');
  const allergiesTo = ({ plan_id }: MedicationDoseRow) =>
    plans.find(({ id }) => id === plan_id)?.allergies ?? [];
  const later = new Map<string, MedicationDoseRow>();
  const nameOf = (dose: MedicationDoseRow): DoseGroup['name'] => {
    const next = later.get(dose.plan_id);
    later.set(dose.plan_id, dose);
    if (!isOpenDose(dose.status)) return places.get(dose.id) ?? 'recorded';
    if (allergiesTo(dose).length > 0) return 'allergy';
    if (isInterrupted(dose)) return 'interrupted';
    if (!isDue(dose, now)) return 'later';
    const isPassed =
      next &&
      (!isOpenDose(next.status) || now - Date.parse(dose.scheduled_at) > Date.parse(next.scheduled_at) - now);
    return isPassed ? 'missed' : 'now';
  };
  const midnight = realTime(localTime(now).setHours(24, 0, 0, 0)).getTime();
  const grouped = doses
    .map((dose) => ({ dose, name: nameOf(dose) }))
    .filter(({ dose, name }) => name === 'now' || Date.parse(dose.scheduled_at) < midnight);
  const of = (name: DoseGroup['name']) =>
    grouped.filter((each) => each.name === name).map(({ dose }) => dose);
  const allergies = [...new Set(of('allergy').flatMap(allergiesTo))].join(', ');
  const groups: DoseGroup[] = [
    { name: 'now', title: ['À prendre maintenant', 'To take now'], doses: of('now') },
    {
      name: 'allergy',
      title: ['Attention : allergie', 'Warning: allergy'],
      warning: allergyWarning(allergies),
      doses: of('allergy'),
    },
    { name: 'later', title: ["Plus tard aujourd'hui", 'Later today'], doses: of('later') },
    {
      name: 'interrupted',
      title: ['Interruption signalée', 'Interruption reported'],
      doses: of('interrupted'),
    },
    {
      name: 'missed',
      title: ['Prises non notées', 'Doses not recorded'],
      warning: [
        "L'heure de la prise suivante est proche ou passée. Ne prenez pas une double dose.",
        'The next dose is near or already due. Do not take a double dose.',
      ],
      doses: of('missed'),
    },
    { name: 'recorded', title: ['Déjà noté', 'Already recorded'], doses: of('recorded') },
  ];
  return groups.filter((group) => group.doses.length > 0);
}
