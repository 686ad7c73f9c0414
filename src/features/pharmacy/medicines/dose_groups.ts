import type { MedicationDoseRow } from '../../../../contract/pharmacy/my_medicines';
import { serverNow } from '../../../core/state/server_clock';
import type { Wording } from '../../../core/text/wording';
import { isDue, isOpenDose } from '../dose_words';

interface DoseGroup {
  title: Wording;
  /** Whether its hour has come or is past, and nobody has recorded it. */
  isDue: boolean;
  doses: MedicationDoseRow[];
}

/**
 * The doses of a day, which come the latest first: what is to be taken now, and never tonight's before it. Of what
 * comes later the next one stands first.
 */
export function doseGroups(doses: readonly MedicationDoseRow[], now = serverNow().getTime()): DoseGroup[] {
  const isOpen = ({ status }: MedicationDoseRow) => isOpenDose(status);
  const hasCome = (dose: MedicationDoseRow) => isDue(dose, now);
  const groups: DoseGroup[] = [
    {
      title: ['À prendre maintenant', 'To take now'],
      isDue: true,
      doses: doses.filter((dose) => isOpen(dose) && hasCome(dose)),
    },
    {
      title: ["Plus tard aujourd'hui", 'Later today'],
      isDue: false,
      doses: doses.filter((dose) => isOpen(dose) && !hasCome(dose)).reverse(),
    },
    {
      title: ["Noté aujourd'hui", 'Recorded today'],
      isDue: false,
      doses: doses.filter((dose) => !isOpen(dose)),
    },
  ];
  return groups.filter((group) => group.doses.length > 0);
}
