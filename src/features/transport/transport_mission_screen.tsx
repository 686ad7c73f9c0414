import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import type { PrehospitalRecordRow, TransportEventRow } from '../../../contract/transport';
import { BegunFormRow } from '../../core/form/begun_form_row';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { type Format, useFormat } from '../../core/text/use_format';
import { EmergencyCallButtons } from '../../core/ui/buttons/emergency_call_buttons';
import { LabelValueLine } from '../../core/ui/facts/label_value_line';
import { Card } from '../../core/ui/lists/card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SideBySide } from '../../core/ui/pages/side_by_side';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AiHelpButton } from '../assistant/ai_help_button';
import { useKeepMission } from './kept_mission';
import { MissionActions, useReadAfter } from './mission_actions';
import { type Mission, offeredActions, transportMissionProvider } from './mission_detail';
import { MissionFacts } from './mission_facts';
import {
  describeValues,
  openPrehospitalRecord,
  waitingRecordsProvider,
  writtenValues,
} from './prehospital_record';
import styles from './transport_mission_screen.module.css';
import { followed, isRunning } from './transport_missions';
import { recordKinds, transportStatusLabel } from './transport_words';

interface TransportMissionScreenProps {
  missionId: string;
  /** The service for which the person opens it; none for somebody in the crew or who has asked for it. */
  organisationId: string | null;
}

/** One transport from the request to the hand-over, and what the crew documents. */
export function TransportMissionScreen({ missionId, organisationId }: TransportMissionScreenProps) {
  const pickLocalized = usePickLocalized();
  const mission = useQuery({
    ...transportMissionProvider(missionId),
    ...followed,
    // A crew leaves the page open after the hand-over.
    refetchInterval: ({ state: { data } }) =>
      (!data || data.isOutdated || isRunning(data)) && followed.refetchInterval,
  });
  useKeepMission(missionId, mission.data);
  return (
    <SimplePage title="Mission" onRefresh={mission.refetch} wide>
      <AsyncContent of={mission}>
        {(detail) => {
          const { mayAct } = offeredActions(detail, organisationId != null);
          return (
            <SideBySide
              beside={
                <>
                  <Timings timings={detail.timings} />
                  <History events={detail.events ?? []} />
                  <Records
                    records={detail.records ?? []}
                    waiting={<WaitingRecords missionId={missionId} />}
                  />
                </>
              }
            >
              <MissionFacts mission={detail} />
              {!mayAct && detail.status === 'AWAITING_REGULATION' && <NobodyOnTheWay />}
              {mayAct && (
                <MissionActions missionId={missionId} mission={detail} organisationId={organisationId} />
              )}
              {detail.patient_id != null && (
                <AiHelpButton
                  task="PREHOSPITAL_HANDOVER"
                  patientId={detail.patient_id}
                  fallbackInput={missionId}
                  label={pickLocalized("Fiche de transmission par l'IA", 'AI handover sheet')}
                />
              )}
            </SideBySide>
          );
        }}
      </AsyncContent>
    </SimplePage>
  );
}

/** Whoever waits beside a patient needn't know what the status means. */
function NobodyOnTheWay() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <p role="status">
        {pickLocalized(
          "Aucune ambulance n'est encore en route : demandez aussi à un autre service, ou appelez les secours.",
          'No ambulance is on its way yet: ask another service as well, or call emergency services.',
        )}
      </p>
      <EmergencyCallButtons />
    </>
  );
}

function Timings({ timings }: Pick<Mission, 'timings'>) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const times: [label: string, instant: string | null | undefined][] = [
    [pickLocalized('Demande', 'Request'), timings?.requested_at],
    [pickLocalized('Affectation', 'Assignment'), timings?.assigned_at],
    [pickLocalized('Sur place', 'On scene'), timings?.on_scene_at],
    [pickLocalized('Remise', 'Handover'), timings?.handed_over_at],
  ];
  return (
    <section>
      <SectionTitle title={pickLocalized('Horaires', 'Timings')} />
      <Card>
        {times.map(([label, instant]) => (
          <LabelValueLine key={label} label={label} value={format.dateTime(instant)} />
        ))}
      </Card>
    </section>
  );
}

function describeEvent(pickLocalized: PickLocalized, format: Format, event: TransportEventRow): string {
  const { at, status, by, note } = event;
  return [
    format.dateTime(at),
    transportStatusLabel(pickLocalized, status),
    by ?? pickLocalized('système', 'system'),
    note,
  ]
    .filter((part) => part != null)
    .join(' • ');
}

function History({ events }: { events: TransportEventRow[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <section>
      <SectionTitle title={pickLocalized('Historique des statuts', 'Status history')} />
      <Card>
        {events.map((event, index) => (
          <p key={index} className={styles.small}>
            {describeEvent(pickLocalized, format, event)}
          </p>
        ))}
      </Card>
    </section>
  );
}

interface RecordsProps {
  records: PrehospitalRecordRow[];
  waiting: ReactNode;
}

function Records({ records, waiting }: RecordsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const title = pickLocalized('Fiche de prise en charge', 'Prehospital record');
  /** For whoever doesn't know the codes. */
  const inWords = (...[kind, values]: [PrehospitalRecordRow['kind'], PrehospitalRecordRow['values']]) =>
    [recordKinds.label(pickLocalized, kind), describeValues(pickLocalized, values)]
      .filter(Boolean)
      .join(' • ');
  return (
    <section className={styles.records} aria-label={title}>
      <SectionTitle title={title} />
      {waiting}
      <Card>
        {records.length === 0 && pickLocalized('Rien de noté pour le moment.', 'Nothing recorded yet.')}
        {records.map(({ at, kind, by, values, note }, index) => (
          <div key={index} className={styles.record}>
            <p>{`${format.dateTime(at)} • ${kind} • ${by ?? ''}`}</p>
            {[writtenValues(values), note, inWords(kind, values)].filter(Boolean).map((line, place) => (
              <p key={place} className={styles.small}>
                {line}
              </p>
            ))}
          </div>
        ))}
      </Card>
    </section>
  );
}

/** What the crew has written without a signal. */
function WaitingRecords({ missionId }: { missionId: string }) {
  const format = useFormat();
  const readAfter = useReadAfter(missionId);
  return useQuery(waitingRecordsProvider(missionId)).data?.map((openedAt) => (
    <BegunFormRow
      key={openedAt}
      title={format.moment(new Date(openedAt))}
      onPress={() => readAfter(openPrehospitalRecord(missionId, openedAt))}
    />
  ));
}
