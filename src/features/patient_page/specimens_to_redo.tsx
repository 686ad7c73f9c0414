import { useQuery } from '@tanstack/react-query';
import IcOutlineBiotech from '~icons/ic/outline-biotech';
import { longestTaskTitle } from '../../../contract/workspace/tasks';
import { professionalWorklistProvider } from '../../core/account/professional_worklist';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { ItemCard } from '../../core/ui/lists/item_card';
import { openCareTaskForm } from '../workspace/tasks/open_care_task_form';
import { worklistKindLabel } from '../workspace/worklist/worklist_words';

/** What the laboratory couldn't use, for whoever has ordered the tests: somebody has to take it again. */
export function SpecimensToRedo({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const worklist = useQuery(professionalWorklistProvider).data ?? [];
  return worklist
    .filter((item) => item.patientId === patientId && item.kind.startsWith('SPECIMEN_'))
    .map(({ itemId, kind, patientLabel, detail }) => {
      const title = worklistKindLabel(pickLocalized, kind);
      const what = typeof detail.description === 'string' ? detail.description : '';
      return (
        <ItemCard key={itemId} leading={<IcOutlineBiotech />} tone="orange" title={title} subtitle={what}>
          <OutlinedButton
            label={pickLocalized('Créer une tâche', 'Create a task')}
            onPress={() =>
              void openCareTaskForm(
                { patientId, label: patientLabel ?? '' },
                {
                  title: [title, what].filter(Boolean).join(' • ').slice(0, longestTaskTitle),
                  category: 'LAB',
                },
              )
            }
          />
        </ItemCard>
      );
    });
}
