import { isFarFromReference } from '../../../../contract/measurements/judgement';
import { currentHolders } from '../../../core/account/holders';
import { knownPatients } from '../../../core/patient/judged_patient';
import { pickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import type { MeasurementOutboxEntry } from './measurement_outbox';
import { measurementTypeLabel, takenReading } from './measurement_types';

/** Asks about what hardly any child of that age weighs or measures; false when somebody wants to correct it. */
export async function isSureOf(entries: readonly MeasurementOutboxEntry[]): Promise<boolean> {
  const [first] = entries;
  if (!first) return true;
  const patients = await knownPatients(currentHolders(), first._patient);
  const unusual = entries.filter(
    (entry) => patients.length > 0 && patients.every(({ bornOn }) => isFarFromReference(entry, bornOn)),
  );
  if (unusual.length === 0) return true;
  const values = unusual.map((entry) =>
    labelled(pickLocalized, measurementTypeLabel(pickLocalized, entry.type), takenReading(entry)),
  );
  return confirmAction({
    title: pickLocalized("Est-ce bien ce que montre l'appareil ?", 'Is this what the device shows?'),
    text: `${values.join(', ')}. ${pickLocalized(
      "Presque aucun enfant de cet âge n'a une telle valeur. Vérifiez le nombre, l'unité et l'enfant.",
      'Hardly any child of this age has such a value. Check the number, the unit and the child.',
    )}`,
    confirmLabel: pickLocalized("Oui, c'est exact", 'Yes, it is right'),
    cancelLabel: pickLocalized('Corriger', 'Correct'),
  });
}
