import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { useStore } from 'zustand';
import type { JsonMap } from '../backend/json_map';
import { useWording } from '../text/wording';
import { addressOf, type FormMap, mapAt, type Place } from './form_map';

const FormContext = createContext<{ form: FormMap; place: Place } | null>(null);

function useFormContext() {
  const context = useContext(FormContext);
  if (!context) throw new Error('A field needs a FormMapProvider around it');
  return context;
}

/** The form into which the fields inside write. */
export function FormMapProvider({ form, children }: { form: FormMap; children: ReactNode }) {
  const context = useMemo(() => ({ form, place: [] }), [form]);
  return <FormContext value={context}>{children}</FormContext>;
}

/** Lets the fields inside write into a map of the form, such as the manager's. */
export function FormPart({ name, children }: { name: string; children: ReactNode }) {
  const { form, place } = useFormContext();
  const context = useMemo(() => ({ form, place: [...place, name] }), [form, place, name]);
  return <FormContext value={context}>{children}</FormContext>;
}

export const useFormMap = (): FormMap => useFormContext().form;

type Plain = string | number | boolean | null | undefined;

/** Something that follows from the whole form; the view is only drawn again when that changes. */
export const useFormResult = <Result extends Plain>(read: (values: JsonMap) => Result): Result =>
  useStore(useFormContext().form.state, ({ values }) => read(values));

/** One answer. Its view isn't drawn again when another one changes. */
export function useFormField(name: string) {
  const { form, place } = useFormContext();
  const text = useWording();
  const value = useStore(form.state, ({ values }) => mapAt(values, place)[name]);
  const problem = useStore(form.state, ({ problems }) => problems[addressOf(place, name)]);
  return {
    value,
    /** What is wrong with it, once the person wanted to go on. */
    error: problem === undefined ? null : text(problem),
    change: (changed: unknown) => form.change({ [name]: changed }, place),
    /** Changes it together with others at the same place. */
    changeAll: (changes: JsonMap) => form.change(changes, place),
    /** What is answered at the same place. */
    beside: (): JsonMap => mapAt(form.values(), place),
  };
}
