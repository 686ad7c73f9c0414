import { useQueryClient } from '@tanstack/react-query';
import { longestDescription } from '../../../contract/photos';
import { given } from '../../core/form/answers';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { usePickLocalized } from '../../core/text/language';
import { frenchText, useWording, type Wording } from '../../core/text/wording';
import { photoAreaBodyParts } from './body_parts';
import { createPhotoCase, type NewPhotoCase, photoCases, readPhotoCases } from './photo_cases';
import { photoAreas } from './photo_words';

const otherPart = '_OTHER';
const bodyPart: Wording = ['Partie du corps', 'Body part'];

const areaQuestion = [
  {
    kind: 'select',
    name: 'area',
    label: ['Que montre la photo ?', 'What does the photo show?'],
    look: 'chips',
    options: photoAreas.options,
    icons: Object.fromEntries(Object.keys(photoAreas.options).map((area) => [area, photoAreas.icon(area)])),
    assumed: 'SKIN',
    clears: ['part', 'site'],
  },
] as const satisfies Questions;

const partsOf = (area: string): Record<string, Wording> =>
  Object.fromEntries(photoAreaBodyParts(area).map((part) => [frenchText(part), part]));

/** Each area has its own parts, and some have none. */
const partQuestions = Object.keys(photoAreas.options)
  .filter((area) => photoAreaBodyParts(area).length > 0)
  .map(
    (each) =>
      ({
        kind: 'select',
        name: 'part',
        label: bodyPart,
        options: { ...partsOf(each), [otherPart]: ['Autre', 'Other'] },
        clears: ['site'],
        when: given(areaQuestion, ({ area }) => area === each),
      }) as const,
  );

const questions = [
  ...areaQuestion,
  ...partQuestions,
  {
    kind: 'text',
    name: 'site',
    label: bodyPart,
    hint: ['ex. avant-bras gauche, œil droit', 'e.g. left forearm, right eye'],
    when: ({ part }) => part === otherPart,
  },
  {
    kind: 'text',
    name: 'description',
    label: ['Description (depuis quand, évolution, douleur…)', 'Description (since when, changes, pain…)'],
    lines: 3,
    most: longestDescription,
  },
] as const satisfies Questions;

const isSame = (one: NewPhotoCase, other: NewPhotoCase): boolean =>
  one.area === other.area && one.body_site === other.body_site && one.description === other.description;

/** Asks what the photos will show, and closes with the id of the new case. */
export function NewPhotoCaseSheet({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="new photo case"
      about={null}
      ofNow
      title={pickLocalized('Nouvelle photo médicale', 'New medical photo')}
      subject={pickLocalized('Pour votre propre dossier médical', 'For your own medical record')}
      saveLabel={pickLocalized('Continuer', 'Continue')}
      questions={questions}
      save={async ({ area, part, site, description }, { createOnce }) => {
        const sent: NewPhotoCase = {
          area,
          body_site: site || text(partsOf(area)[part ?? ''] ?? '') || null,
          description: description || null,
        };
        const { id } = await createOnce(
          {
            // Read anew for each: a copy of the phone's would hide what has arrived.
            list: {
              queryKey: [...photoCases.queryKey, 'existing', patientId],
              queryFn: () => readPhotoCases(patientId),
              gcTime: 0,
            },
            rowsOf: (rows) => rows,
            isSame,
            madeAt: (row) => row.created_at,
            create: async (written: NewPhotoCase) => ({ id: await createPhotoCase(written) }),
          },
          sent,
        );
        void holders.invalidateQueries(photoCases);
        return id;
      }}
    />
  );
}
