import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundAddTask from '~icons/ic/round-add-task';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { openCareTaskForm } from './care_task_form';
import { taskLists } from './care_tasks';
import { ClinicalAlertCard } from './clinical_alert_card';
import { alertCenterProvider } from './clinical_alerts';
import { TaskList } from './task_list';

type Tab = 'MINE' | 'CREATED' | 'ALERTS';

/** What others ask of the professional, what she asks of them, and the alerts of her patients. */
export function TaskCenterScreen({ startsAtAlerts }: { startsAtAlerts: boolean }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [tab, setTab] = useState<Tab>(startsAtAlerts ? 'ALERTS' : 'MINE');
  const title = pickLocalized('Tâches et alertes', 'Tasks and alerts');
  const reloadTaskCenter = () =>
    holders.refetchQueries({
      queryKey: tab === 'ALERTS' ? alertCenterProvider.queryKey : taskLists.queryKey,
      type: 'active',
    });
  return (
    <SimplePage title={title} onRefresh={reloadTaskCenter} wide>
      <SegmentedChoice
        label={title}
        options={[
          { value: 'MINE', label: pickLocalized('À faire', 'To do') },
          { value: 'CREATED', label: pickLocalized('Créées', 'Created') },
          { value: 'ALERTS', label: pickLocalized('Alertes', 'Alerts') },
        ]}
        value={tab}
        onChange={setTab}
      />
      {tab === 'ALERTS' ? (
        <AlertList />
      ) : (
        <>
          <TaskList
            scope={{ p_scope: tab }}
            empty={pickLocalized('Aucune tâche.', 'No task.')}
            emptyHint={
              tab === 'MINE'
                ? pickLocalized(
                    'Ce que vous notez pour vous, ou ce que des collègues vous confient, apparaît ici.',
                    'What you note for yourself, or colleagues ask of you, appears here.',
                  )
                : pickLocalized(
                    'Ce que vous confiez à des collègues apparaît ici, avec son résultat.',
                    'What you ask of colleagues appears here, with its outcome.',
                  )
            }
          />
          <BottomBar>
            <PrimaryButton
              label={pickLocalized('Nouvelle tâche', 'New task')}
              icon={<IcRoundAddTask />}
              onPress={() => openCareTaskForm()}
            />
          </BottomBar>
        </>
      )}
    </SimplePage>
  );
}

function AlertList() {
  const pickLocalized = usePickLocalized();
  const alerts = useQuery(alertCenterProvider);
  return (
    <AsyncContent
      of={alerts}
      isEmpty={(rows) => rows.length === 0}
      empty={pickLocalized('Aucune alerte ouverte.', 'No open alert.')}
      emptyHint={pickLocalized(
        'Les valeurs dangereuses, les résultats critiques et les prises oubliées de vos patients apparaissent ici.',
        'Dangerous readings, critical results and missed doses of your patients appear here.',
      )}
    >
      {(rows) => (
        <CardColumns>
          {rows.map((alert) => (
            <ClinicalAlertCard key={alert.id} alert={alert} />
          ))}
        </CardColumns>
      )}
    </AsyncContent>
  );
}
