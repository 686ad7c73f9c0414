import type { SpecimenRow } from '../../../../contract/laboratory';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SavingFrame } from '../../../core/ui/dialogs/saving_frame';
import { type NamedPatient, PatientLine } from '../../../core/ui/facts/patient_line';
import { printSpecimenLabel } from './print_specimen_label';
import type { ExaminedOrder } from './specimen_registration_dialog';

const registration = lazyForm(
  async () => (await import('./specimen_registration_dialog')).SpecimenRegistrationDialog,
);

/** Gives what was taken for an order its code, and a label if it is wanted. */
export async function registerSpecimen(order: ExaminedOrder): Promise<SpecimenRow | undefined> {
  const specimen = await pushView<SpecimenRow>(registration(order), 'dialog');
  if (!specimen) return undefined;
  const isLabelWanted = await pushView<true>(
    <LabelDialog specimen={specimen} patient={order.patient} />,
    'dialog',
  );
  if (isLabelWanted) await printSpecimenLabel(specimen).catch(showErrorSnack);
  return specimen;
}

function LabelDialog({ specimen, patient }: { specimen: SpecimenRow; patient: NamedPatient }) {
  const pickLocalized = usePickLocalized();
  return (
    <SavingFrame
      title={specimen.code}
      cancelLabel={pickLocalized('Plus tard', 'Later')}
      saveLabel={pickLocalized('Étiquette', 'Label')}
      save={async () => true}
    >
      <PatientLine patient={patient} />
      <p>
        {pickLocalized(
          "Prélèvement enregistré. Imprimer l'étiquette ?",
          'Specimen registered. Print the label?',
        )}
      </p>
    </SavingFrame>
  );
}
