import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import { createOnce } from '../../core/backend/create_once';
import type { JsonMap } from '../../core/backend/json_map';
import { createFormMap } from '../../core/form/form_map';
import { textOf } from '../../core/form/text_answer';
import { useKeptAnswers, useUnsavedAnswers } from '../../core/form/unsaved_answers';
import { usePickLocalized } from '../../core/text/language';
import { frenchText, useWording } from '../../core/text/wording';
import { SavingFrame } from '../../core/ui/dialogs/saving_frame';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SelectField } from '../../core/ui/fields/select_field';
import { TextField } from '../../core/ui/fields/text_field';
import { photoAreaBodyParts } from './body_parts';
import { createPhotoCase, type NewPhotoCase, photoCases, readPhotoCases } from './photo_cases';
import { photoAreas } from './photo_words';

const keptAs = 'new photo case';
const otherPart = '_OTHER';

const isSame = (one: NewPhotoCase, other: NewPhotoCase): boolean =>
  one.area === other.area && one.body_site === other.body_site && one.description === other.description;

/** Creates a case once, also when the answer to an earlier try was lost, and answers its id. */
function caseCreation(holders: QueryClient, patientId: string | null) {
  let id: string | undefined;
  const create = createOnce({
    holders,
    // Read anew for each: a copy of the phone's would hide what has arrived.
    list: {
      queryKey: [...photoCases.queryKey, 'existing', patientId],
      queryFn: () => readPhotoCases(patientId),
      gcTime: 0,
    },
    rowsOf: (rows) => rows,
    isSame,
    create: async (sent: NewPhotoCase) => {
      id = await createPhotoCase(sent);
    },
  });
  return async (sent: NewPhotoCase): Promise<string | undefined> => {
    await create(sent);
    return id ?? (await readPhotoCases(patientId)).find((row) => isSame(row, sent))?.id;
  };
}

/** Asks what the photos will show, and closes with the id of the new case. */
export function NewPhotoCaseSheet({ patientId }: { patientId: string | null }) {
  const kept = useKeptAnswers(keptAs);
  return kept && <CaseForm patientId={patientId} kept={kept} />;
}

function CaseForm({ patientId, kept }: { patientId: string | null; kept: JsonMap }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [form] = useState(() => createFormMap({ area: 'SKIN' }, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const values = useStore(form.state, (state) => state.values);
  const [area, part, site, description] = ['area', 'part', 'site', 'description'].map((name) =>
    textOf(values[name]),
  ) as [string, string, string, string];
  const [create] = useState(() => caseCreation(holders, patientId));
  const bodyPart = pickLocalized('Partie du corps', 'Body part');
  const other = pickLocalized('Autre', 'Other');
  const parts = photoAreaBodyParts(area).map((wording) => ({
    value: frenchText(wording),
    label: text(wording),
  }));

  async function save(): Promise<string | undefined> {
    const listed = parts.find(({ value }) => value === part)?.label;
    const id = await create({
      area,
      body_site: (part === otherPart ? site.trim() : listed) || null,
      description: description.trim() || null,
    });
    markSaved();
    void holders.invalidateQueries(photoCases);
    return id;
  }

  return (
    <SavingFrame
      title={pickLocalized('Nouvelle photo médicale', 'New medical photo')}
      saveLabel={pickLocalized('Continuer', 'Continue')}
      save={save}
    >
      <ChoiceChips
        label={pickLocalized('Que montre la photo ?', 'What does the photo show?')}
        options={Object.entries(photoAreas.options).map(([value, label]) => ({
          value,
          label: text(label),
          icon: photoAreas.icon(value),
        }))}
        value={area}
        onChange={(chosen) => form.change({ area: chosen, part: undefined, site: undefined })}
      />
      {parts.length > 0 && (
        <SelectField
          label={bodyPart}
          options={[...parts, { value: otherPart, label: other }]}
          value={part || null}
          onChange={(chosen) => form.change({ part: chosen, site: undefined })}
        />
      )}
      {part === otherPart && (
        <TextField
          label={bodyPart}
          hint={pickLocalized('ex. avant-bras gauche, œil droit', 'e.g. left forearm, right eye')}
          value={site}
          onChange={(typed) => form.change({ site: typed })}
        />
      )}
      <TextField
        label={pickLocalized(
          'Description (depuis quand, évolution, douleur…)',
          'Description (since when, changes, pain…)',
        )}
        multiline
        maxLength={1000}
        value={description}
        onChange={(typed) => form.change({ description: typed })}
      />
    </SavingFrame>
  );
}
