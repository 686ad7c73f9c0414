import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import { FormMapProvider, useFormMap, useFormResult } from '../../../core/form/form_field';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { textOf } from '../../../core/form/text_answer';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { type EducationCatalog, educationCatalogProvider } from '../../../core/reference/education_catalog';
import { usePickLocalized } from '../../../core/text/language';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { type EducationEntry, filledInEntry } from './education_entry';
import { countryQuestion, educationQuestions } from './education_questions';

/** Asks what somebody has learned, where and when; closes with the new entry. */
export function EducationEntryPage({ entry }: { entry: EducationEntry }) {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized('Cursus de formation', 'Education')}>
      {/* Before it has been saved, an entry has no name of its own. */}
      <WithKeptAnswers of={`education ${JSON.stringify(entry)}`}>
        {(answers) => <EntryForm entry={entry} {...answers} />}
      </WithKeptAnswers>
    </SimplePage>
  );
}

function EntryForm({ entry, kept, keptAs }: KeptAnswers & { entry: EducationEntry }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [form] = useState(() =>
    createFormMap(
      { ...entry, year: textOf(entry.year), is_unlisted: Boolean(entry.institution_other) },
      kept,
    ),
  );
  const markSaved = useUnsavedAnswers(form, keptAs);
  const country = useStore(form.state, ({ values }) => textOf(values.country));
  const catalog = useQuery(educationCatalogProvider(country));

  function save() {
    if (!catalog.data) return;
    const values = form.values();
    if (!checkForm(form, educationQuestions(values, catalog.data))) return;
    markSaved();
    page.close(filledInEntry(values, catalog.data));
  }

  return (
    <TaskForm submitLabel={pickLocalized('Enregistrer ce cursus', 'Save this entry')} onSubmit={save}>
      <FormMapProvider form={form}>
        <FormItems items={[countryQuestion]} />
        <AsyncContent of={catalog}>{(data) => <EntryQuestions catalog={data} />}</AsyncContent>
      </FormMapProvider>
    </TaskForm>
  );
}

/** On these depends what else is asked and offered. */
const decisive = ['is_unlisted', 'institution_code', 'unit_code', 'field_code', 'diploma_code'];

function EntryQuestions({ catalog }: { catalog: EducationCatalog }) {
  const form = useFormMap();
  useFormResult((values) => decisive.map((name) => textOf(values[name])).join());
  return <FormItems items={educationQuestions(form.values(), catalog)} />;
}
