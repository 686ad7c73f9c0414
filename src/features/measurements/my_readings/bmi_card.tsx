import { useQuery } from '@tanstack/react-query';
import IcOutlineCalculate from '~icons/ic/outline-calculate';
import { useActivePatientId } from '../../../core/account/active_patient';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import { patientBmiProvider } from '../monitoring/my_plans';
import { formatMeasurementNumber } from '../readings/measurement_types';

export function BmiCard() {
  const pickLocalized = usePickLocalized();
  const { data } = useQuery(patientBmiProvider(useActivePatientId()));
  if (data?.available !== true || data.bmi == null) return null;
  return (
    <ListRow
      leading={<IcOutlineCalculate />}
      title={labelled(
        pickLocalized,
        ['IMC (calculé)', 'BMI (calculated)'],
        `${formatMeasurementNumber(data.bmi)} kg/m²`,
      )}
      subtitle={pickLocalized(
        "Calculé à partir des dernières taille et poids enregistrés ; ce n'est pas un diagnostic.",
        'Calculated from the latest recorded height and weight; it is not a diagnosis.',
      )}
    />
  );
}
