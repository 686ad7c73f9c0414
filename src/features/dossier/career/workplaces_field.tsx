import { useId } from 'react';
import IcOutlineAddBusiness from '~icons/ic/outline-add-business';
import IcOutlineDelete from '~icons/ic/outline-delete';
import IcOutlineEditLocationAlt from '~icons/ic/outline-edit-location-alt';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import { pushView } from '../../../core/navigation/page_stack';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { ChipGroup } from '../../../core/ui/fields/chip_group';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { ListRow } from '../../../core/ui/lists/list_row';
import { FacilityChooserSheet } from './facility_chooser_sheet';
import styles from './list_field.module.css';
import { MissingNote } from './missing_note';
import {
  type Workplace,
  withMainWorkplace,
  withoutWorkplace,
  withWorkplace,
  workplaceName,
} from './workplaces';

const mostWorkplaces = 10;

interface WorkplacesFieldProps {
  workplaces: readonly Workplace[];
  onChange: (workplaces: readonly Workplace[]) => void;
  showsMissing: boolean;
  isParamedic: boolean;
}

/** Where a professional works: one main facility and others. */
export function WorkplacesField({ workplaces, onChange, showsMissing, isParamedic }: WorkplacesFieldProps) {
  const pickLocalized = usePickLocalized();
  const group = useId();
  const addWorkplace = async () => {
    const added = await pushView<Workplace>(<FacilityChooserSheet />, 'sheet');
    if (added) onChange(withWorkplace(workplaces, added));
  };
  return (
    <div className={styles.field}>
      <FieldLabel
        required
        text={
          isParamedic
            ? pickLocalized("Service ou établissement d'appartenance", 'Service or facility you belong to')
            : pickLocalized("Établissement d'appartenance", 'Facility you belong to')
        }
      />
      <p className={styles.note}>
        {pickLocalized(
          'Là où vous travaillez actuellement (pas votre université). Vous pouvez en ajouter plusieurs : un principal, les autres secondaires.',
          'Where you currently work (not your university). You can add several: one main, others secondary.',
        )}
      </p>
      {workplaces.map((workplace, index) => (
        <ListRow
          key={workplace.org_id ?? `${index} ${workplace.other_name}`}
          leading={workplace.org_id ? <IcOutlineLocalHospital /> : <IcOutlineEditLocationAlt />}
          title={workplaceName(workplace)}
          subtitle={describe(pickLocalized, workplace)}
          action={
            <>
              <ChipGroup
                label={workplaceName(workplace)}
                isLabelHidden
                options={[{ value: 'main', label: pickLocalized('Principal', 'Main') }]}
                input={() => ({
                  type: 'radio',
                  name: group,
                  checked: workplace.is_primary === true,
                  onChange: () => onChange(withMainWorkplace(workplaces, index)),
                })}
              />
              <IconButton
                label={pickLocalized('Retirer', 'Remove')}
                icon={<IcOutlineDelete />}
                onPress={() => onChange(withoutWorkplace(workplaces, index))}
              />
            </>
          }
        />
      ))}
      {showsMissing && workplaces.length === 0 && (
        <MissingNote>
          {pickLocalized(
            "Indiquez votre établissement d'appartenance (obligatoire).",
            'Enter the facility you belong to (required).',
          )}
        </MissingNote>
      )}
      {workplaces.length < mostWorkplaces && (
        <OutlinedButton
          icon={<IcOutlineAddBusiness />}
          label={
            workplaces.length > 0
              ? pickLocalized('Ajouter un autre établissement', 'Add another facility')
              : pickLocalized('Choisir mon établissement', 'Choose my facility')
          }
          onPress={addWorkplace}
        />
      )}
    </div>
  );
}

function describe(pickLocalized: PickLocalized, workplace: Workplace): string {
  return [
    workplace.type ?? workplace.other_type,
    workplace.city ?? workplace.other_city,
    !workplace.org_id && pickLocalized('déclaré, à vérifier', 'declared, to be checked'),
    workplace.status === 'CONFIRMED' &&
      pickLocalized("confirmé par l'établissement", 'confirmed by the facility'),
  ]
    .filter(Boolean)
    .join(' · ');
}
