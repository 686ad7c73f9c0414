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
import { taskLists } from './care_tasks';
import { ClinicalAlertCard } from './clinical_alert_card';
import { alertCenterProvider } from './clinical_alerts';
import { openCareTaskForm } from './open_care_task_form';
import { TaskList } from './task_list';

type Tab = 'MINE' | 'CREATED' | 'ALERTS';

/** As a notification names them. */
const tabs = new Map<string | null, Tab>([
  ['mine', 'MINE'],
  ['created', 'CREATED'],
  ['alerts', 'ALERTS'],
]);

/** What others ask of the professional, what she asks of them, and the alerts of her patients. */
export function TaskCenterScreen({ tab: named }: { tab: string | null }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const alerts = useQuery(alertCenterProvider);
  const [tab, setTab] = useState(tabs.get(named) ?? 'MINE');
  const waiting = alerts.data?.length ? ` (${alerts.data.length})` : '';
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
          // Whoever has come for her tasks must see that a patient is in danger.
          { value: 'ALERTS', label: pickLocalized('Alertes', 'Alerts') + waiting },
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
        <CardColumns inRows>
          {rows.map((alert) => (
            <ClinicalAlertCard key={alert.id} alert={alert} />
          ))}
        </CardColumns>
      )}
    </AsyncContent>
  );
}
