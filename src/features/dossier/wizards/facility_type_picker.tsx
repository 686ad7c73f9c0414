import { useState } from 'react';
import { useFormField, useFormMap } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';
import { FacilityType, facilityTypeCategory, facilityTypeComplete } from '../vocabulary/facility_vocabulary';

interface FacilityTypePickerProps {
  type: string | null;
  /** What the facility is when its type isn't offered. */
  other: string | null;
  onChange: (type: string, other: string | null) => void;
  /** Why it can't be changed. */
  locked?: Wording;
  required?: boolean;
  /** Says what is missing. */
  showsMissing?: boolean;
}

/** What kind of health facility the account of a hospital stands for. */
function FacilityTypePicker(props: FacilityTypePickerProps) {
  const { type, other, onChange, locked, required, showsMissing = false } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [words, setWords] = useState(other ?? '');
  const isOther = type === 'OTHER';
  const isIncomplete = showsMissing && !facilityTypeComplete(type, other);
  return (
    <>
      <SelectField
        label={pickLocalized("Type d'établissement de santé", 'Type of health facility')}
        required={required}
        locked={locked && text(locked)}
        hint={pickLocalized("Choisir le type réel de l'établissement", "Choose the facility's actual type")}
        error={isIncomplete && !isOther ? pickLocalized('Champ obligatoire', 'Required') : null}
        options={Object.entries(FacilityType).map(([value, { label }]) => ({ value, label: text(label) }))}
        value={type}
        onChange={(chosen) => onChange(chosen, chosen === 'OTHER' ? words : null)}
      />
      {isOther && (
        <TextField
          label={pickLocalized("Préciser le type d'établissement", 'Specify the type of facility')}
          required
          locked={locked && text(locked)}
          error={
            isIncomplete
              ? pickLocalized('Précisez le type (3 caractères au moins)', 'Specify the type')
              : null
          }
          defaultValue={words}
          onChange={(typed) => {
            setWords(typed.trim());
            onChange('OTHER', typed.trim());
          }}
        />
      )}
    </>
  );
}

/** The same as a question of a form, where it also decides the type of the organisation. */
export const facilityTypeQuestion = (isRequired = true, locked?: Wording): FormItem => ({
  kind: 'own',
  view: <FacilityTypeQuestion required={isRequired} locked={locked} />,
  problems({ facility_type, facility_type_other }): Problems {
    if (!isRequired || facilityTypeComplete(facility_type, facility_type_other)) return {};
    return { facility_type: ['Champ obligatoire', 'Required'] };
  },
});

function FacilityTypeQuestion(look: Pick<FacilityTypePickerProps, 'required' | 'locked'>) {
  const form = useFormMap();
  const { value: type, error } = useFormField('facility_type');
  const { value: other, error: otherError } = useFormField('facility_type_other');
  return (
    <FacilityTypePicker
      {...look}
      type={textOf(type) || null}
      other={textOf(other) || null}
      showsMissing={(error ?? otherError) != null}
      onChange={(chosen, words) =>
        form.change({
          facility_type: chosen,
          facility_type_other: words ?? undefined,
          org_type: facilityTypeCategory(chosen) ?? 'HOSPITAL',
          category: undefined,
        })
      }
    />
  );
}
