import { useId, useRef, useState } from 'react';
import IcOutlineDelete from '~icons/ic/outline-delete';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import IcRoundSearch from '~icons/ic/round-search';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { useFormField } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import { showMessageSnack } from '../../../core/navigation/snack';
import { DecimalFormatter, DigitsFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { pickTimeOfDay } from '../../../core/ui/fields/date_time_pickers';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { type TextControl, TextField, type TextFieldProps } from '../../../core/ui/fields/text_field';
import { ListRow } from '../../../core/ui/lists/list_row';
import { sameTime } from '../frequency';
import { productDetailLine, productDisplayName, rdcStatusLabel } from '../registry/medicine_words';
import { openCataloguePicker } from '../registry/open_catalogue_picker';
import { startingUnit } from './counted_medicines';
import { defaultDoseTimes, namedBy, type PrescriptionLineDraft } from './prescription_line';
import styles from './prescription_line_fields.module.css';

interface PrescriptionLineFieldsProps {
  number: number;
  onRemove?: () => void;
}

/** One medicine of the prescription. Its name stays in sight while the rest is filled in. */
export function PrescriptionLineFields({ number, onRemove }: PrescriptionLineFieldsProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const titleId = useId();
  const dose = useRef<TextControl>(null);
  const product = useFormField('catalogueItem');
  const { value: name } = useFormField('medicationName');
  const { value: unit } = useFormField('quantityUnit');
  const title = `${pickLocalized('Médicament', 'Medicine')} ${number}`;
  const chosen = product.value as MedicineRow | null;

  async function choose() {
    const found = await openCataloguePicker({
      title: pickLocalized('Médicament à prescrire', 'Medicine to prescribe'),
      choiceLabel: pickLocalized('Choisir ce produit', 'Choose this product'),
    });
    if (!found) return;
    const named = namedBy(found);
    product.changeAll({ ...named, quantityUnit: text(startingUnit(named, textOf(unit))) });
    // The button that was pressed has gone, and the dose comes next.
    requestAnimationFrame(() => dose.current?.focus());
  }

  return (
    <section className={styles.line} aria-labelledby={titleId}>
      <header className={styles.header}>
        <h2 id={titleId} className={styles.title}>
          {title}
          {chosen && <span className={styles.name}>{textOf(name)}</span>}
        </h2>
        {onRemove && (
          <IconButton
            label={`${pickLocalized('Supprimer', 'Delete')} — ${title}`}
            icon={<IcOutlineDelete />}
            onPress={onRemove}
          />
        )}
      </header>
      {chosen ? (
        <ChosenProduct product={chosen} onChange={() => product.changeAll(namedBy(null))} />
      ) : (
        <TonalButton
          label={pickLocalized(
            'Rechercher un médicament dans le catalogue',
            'Search the medicines catalogue',
          )}
          icon={<IcRoundSearch />}
          onPress={choose}
        />
      )}
      <MedicineFields isChosen={chosen != null} />
      {/* A dose is never cut: its field grows with it. */}
      <LineField ref={dose} name="doseText" label={['Posologie', 'Dosage']} required multiline rows={1} />
      <DoseTimes />
      <LineField
        name="instructions"
        label={[
          'Consigne de prise (facultatif, ex. après le repas)',
          'Instructions (optional, e.g. after meals)',
        ]}
        multiline
        rows={1}
      />
      <div className={styles.row}>
        <LineField
          name="durationDays"
          label={['Durée (jours)', 'Duration (days)']}
          inputMode="numeric"
          formatter={DigitsFormatter}
        />
        <div className={styles.row}>
          <LineField
            name="quantity"
            label={['Quantité', 'Quantity']}
            inputMode="decimal"
            formatter={DecimalFormatter}
            required
          />
          <LineField name="quantityUnit" label={['Unité', 'Unit']} required />
        </div>
      </div>
    </section>
  );
}

/** What the catalogue says stands as it is; what it lacks is typed, with a reason. */
function MedicineFields({ isChosen }: { isChosen: boolean }) {
  const pickLocalized = usePickLocalized();
  const MedicineField = isChosen ? CatalogueField : LineField;
  return (
    <>
      <MedicineField name="medicationName" label={['Médicament (DCI)', 'Medicine (INN)']} required />
      <div className={styles.row}>
        <MedicineField name="strength" label={['Dosage', 'Strength']} required />
        <MedicineField name="form" label={['Forme', 'Form']} required />
      </div>
      {!isChosen && (
        <LineField
          name="offCatalogueReason"
          label={['Motif de saisie hors catalogue', 'Reason for off-catalogue entry']}
          note={pickLocalized(
            "Obligatoire si le produit n'est pas choisi dans le catalogue.",
            'Required if not chosen from the catalogue.',
          )}
          required
        />
      )}
    </>
  );
}

/** Of what is missing there it says how the medicine can be prescribed all the same. */
function CatalogueField(field: LineFieldProps) {
  const pickLocalized = usePickLocalized();
  const isGiven = textOf(useFormField(field.name).value) !== '';
  const missing = pickLocalized(
    'Absent du catalogue : touchez « Changer » et saisissez le médicament.',
    'Not in the catalogue: tap “Change” and type the medicine.',
  );
  return (
    <LineField
      {...field}
      locked={isGiven ? pickLocalized('Selon le catalogue', 'From the catalogue') : undefined}
      note={missing}
      readOnly
    />
  );
}

function ChosenProduct({ product, onChange }: { product: MedicineRow; onChange: () => void }) {
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      title={productDisplayName(product)}
      subtitle={`${productDetailLine(pickLocalized, product)}\n${rdcStatusLabel(pickLocalized, product.rdc_status)}`}
      action={<TextButton label={pickLocalized('Changer', 'Change')} onPress={onChange} />}
    />
  );
}

type LineFieldProps = Omit<TextFieldProps, 'label' | 'name' | 'value' | 'onChange' | 'error'> & {
  name: keyof PrescriptionLineDraft;
  label: Wording;
};

function LineField({ name, label, ...field }: LineFieldProps) {
  const text = useWording();
  const { value, error, change } = useFormField(name);
  return (
    <TextField
      autoComplete="off"
      {...field}
      label={text(label)}
      error={error}
      value={textOf(value)}
      onChange={change}
    />
  );
}

const counts = ['1', '2', '3', '4', '5', '6'] as const;

function DoseTimes() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { value: count, changeAll } = useFormField('timesPerDay');
  const { value, change } = useFormField('doseTimes');
  const [isReplaced, setReplaced] = useState(false);
  const times = value as string[];

  async function move(index: number, time: string) {
    const chosen = await pickTimeOfDay(time);
    if (!chosen || chosen === time) return;
    if (times.includes(chosen)) showMessageSnack(text(sameTime));
    else change(times.with(index, chosen));
  }

  return (
    <>
      <ChoiceChips
        isScale
        label={pickLocalized('Prises par jour', 'Doses per day')}
        options={counts.map((each) => ({ value: each, label: each }))}
        value={String(count) as (typeof counts)[number]}
        onChange={(chosen) => {
          changeAll({ timesPerDay: Number(chosen), doseTimes: defaultDoseTimes(Number(chosen)) });
          setReplaced(true);
        }}
      />
      <FieldLabel
        text={pickLocalized('Heures de prise (touchez pour modifier)', 'Dose times (tap to change)')}
      />
      <div key={String(count)} className={styles.times} data-replaced={isReplaced}>
        {times.map((time, index) => (
          <TonalButton
            key={index}
            label={time}
            icon={<IcOutlineSchedule />}
            onPress={() => move(index, time)}
          />
        ))}
      </div>
    </>
  );
}
