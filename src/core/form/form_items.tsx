import type { ReactNode } from 'react';
import { ZonePicker } from '../geo/zone_picker';
import { useWording } from '../text/wording';
import { InfoNote } from '../ui/facts/info_note';
import { CheckRow } from '../ui/fields/check_row';
import { FieldGroup } from '../ui/fields/field_group';
import { FieldLabel } from '../ui/fields/field_label';
import { ChoiceField } from './choice_field';
import { CodeField, CodesField } from './code_fields';
import { DayField } from './day_field';
import { FormPart, useFormField, useFormResult } from './form_field';
import type { Consent, FormItem, Note, Section, ZoneQuestion } from './form_item';
import styles from './form_items.module.css';
import { isRequiredIn } from './form_problems';
import { MultiChoiceField } from './multi_choice_field';
import { PhotoField } from './photo_field';
import { textOf } from './text_answer';
import { TypedField } from './typed_field';

/** Draws what a step of a form asks; it needs a `FormMapProvider` around it. */
export const FormItems = ({ items }: { items: readonly FormItem[] }) =>
  items.map((item, index) => (
    // A field keeps its own text, which must not pass to another one when the items change.
    <ItemIfAsked key={'name' in item ? `${index} ${item.name}` : index} item={item} />
  ));

function ItemIfAsked({ item }: { item: FormItem }) {
  const isAsked = useFormResult((values) => item.when?.(values) ?? true);
  const required = useFormResult((values) => isRequiredIn(item, values));
  return isAsked && viewOf({ ...item, required } as FormItem);
}

function viewOf(item: FormItem): ReactNode {
  switch (item.kind) {
    case 'choice':
      return <ChoiceField {...item} />;
    case 'multiChoice':
      return <MultiChoiceField {...item} />;
    case 'select':
      return <CodeField {...item} />;
    case 'chips':
      return <CodesField {...item} />;
    case 'date':
    case 'birthday':
    case 'expiry':
      return <DayField {...item} />;
    case 'photo':
      return <PhotoField {...item} />;
    case 'zone':
      return <ZoneField {...item} />;
    case 'consent':
      return <ConsentField {...item} />;
    case 'section':
      return <FormSection {...item} />;
    case 'row':
      return (
        <div className={styles.row}>
          <FormItems items={item.items} />
        </div>
      );
    case 'note':
      return <NoteLine {...item} />;
    case 'own':
      return item.view;
    default:
      return <TypedField {...item} />;
  }
}

function FormSection({ icon, title, items, part }: Section) {
  const text = useWording();
  const content = <FormItems items={items} />;
  return (
    <FieldGroup icon={icon} title={text(title)}>
      {part ? <FormPart name={part}>{content}</FormPart> : content}
    </FieldGroup>
  );
}

function NoteLine({ text: wording, icon, tone = 'blue' }: Note) {
  const text = useWording();
  if (!icon) return <p className={styles.note}>{text(wording)}</p>;
  return (
    <InfoNote icon={icon} tone={tone}>
      {text(wording)}
    </InfoNote>
  );
}

function ConsentField({ name, label, note }: Consent) {
  const text = useWording();
  const { value, error, change } = useFormField(name);
  return (
    <CheckRow
      label={text(label)}
      description={note && text(note)}
      checked={value === true}
      error={error}
      onChange={change}
    />
  );
}

function ZoneField({ name, label, neighbourhood, required }: ZoneQuestion) {
  const text = useWording();
  const { value, error, change } = useFormField(name);
  const chosenNeighbourhood = useFormField(neighbourhood ?? name);
  return (
    <div className={styles.zone}>
      {label && <FieldLabel text={text(label)} />}
      <ZonePicker
        code={textOf(value) || null}
        onChange={change}
        neighbourhood={textOf(chosenNeighbourhood.value)}
        onNeighbourhoodChange={neighbourhood ? chosenNeighbourhood.change : undefined}
        required={required}
        error={error}
      />
    </div>
  );
}
