import { useQuery } from '@tanstack/react-query';
import type {
  PrehospitalRecordRow,
  TransportEventRow,
  TransportedPatient,
} from '../../../contract/transport';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { type Format, useFormat } from '../../core/text/use_format';
import { LabelValueLine } from '../../core/ui/facts/label_value_line';
import { Card } from '../../core/ui/lists/card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AiHelpButton } from '../assistant/ai_help_button';
import { MissionActions } from './mission_actions';
import { type Mission, transportMissionProvider } from './mission_detail';
import { describeValues } from './prehospital_record';
import styles from './transport_mission_screen.module.css';
import { followed } from './transport_missions';
import { recordKinds, transportPriorityLabel, transportStatusLabel } from './transport_words';

interface TransportMissionScreenProps {
  missionId: string;
  /** The service for which the person opens it; none for somebody in the crew or who has asked for it. */
  organisationId: string | null;
}

/** One transport from the request to the hand-over, and what the crew documents. */
export function TransportMissionScreen({ missionId, organisationId }: TransportMissionScreenProps) {
  const pickLocalized = usePickLocalized();
  const mission = useQuery({ ...transportMissionProvider(missionId), ...followed });
  return (
    <SimplePage title="Mission" onRefresh={mission.refetch}>
      <AsyncContent of={mission}>
        {(detail) => (
          <>
            <MissionFacts mission={detail} />
            <MissionActions missionId={missionId} mission={detail} organisationId={organisationId} />
            {detail.patient_id !== null && (
              <AiHelpButton
                task="PREHOSPITAL_HANDOVER"
                patientId={detail.patient_id}
                fallbackInput={missionId}
                label={pickLocalized("Fiche de transmission par l'IA", 'AI handover sheet')}
              />
            )}
            <Timings timings={detail.timings} />
            <History events={detail.events ?? []} />
            <Records records={detail.records ?? []} />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function describePatient(format: Format, patient: TransportedPatient): string {
  const { name, birth_date, blood_group, allergies } = patient;
  return [
    name,
    birth_date && format.date(birth_date),
    blood_group,
    allergies && allergies.length > 0 && `allergies : ${allergies.join(', ')}`,
  ]
    .filter(Boolean)
    .join(' • ');
}

function MissionFacts({ mission }: { mission: Mission }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { priority, priority_basis, vehicle, crew, patient } = mission;
  const basis = priority_basis === null ? '' : ` (${priority_basis})`;
  const facts: [label: string, value: string | null | undefined][] = [
    [pickLocalized('Priorité', 'Priority'), transportPriorityLabel(pickLocalized, priority) + basis],
    [pickLocalized('Motif', 'Reason'), mission.reason],
    [pickLocalized('Prise en charge', 'Pickup'), mission.pickup_address],
    ['Destination', mission.destination ?? '—'],
    [pickLocalized('Demandé par', 'Requested by'), mission.requested_by ?? '—'],
    [pickLocalized('Véhicule', 'Vehicle'), vehicle?.plate],
    [pickLocalized('Équipage', 'Crew'), crew?.map(({ name }) => name).join(', ')],
    ['Patient', patient && describePatient(format, patient)],
    [pickLocalized('Informations', 'Information'), mission.patient_info],
    [pickLocalized("Motif d'annulation", 'Cancellation reason'), mission.cancel_reason],
    [pickLocalized('Transmission', 'Handover'), mission.handover_note],
  ];
  return (
    <Card>
      <h2 className={styles.status}>{transportStatusLabel(pickLocalized, mission.status)}</h2>
      {facts.map(
        ([label, value]) =>
          value !== null && value !== undefined && <LabelValueLine key={label} label={label} value={value} />,
      )}
    </Card>
  );
}

function Timings({ timings }: Pick<Mission, 'timings'>) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <section>
      <SectionTitle title={pickLocalized('Horaires', 'Timings')} />
      <Card>
        <LabelValueLine
          label={pickLocalized('Demande', 'Request')}
          value={format.dateTime(timings?.requested_at)}
        />
        <LabelValueLine
          label={pickLocalized('Affectation', 'Assignment')}
          value={format.dateTime(timings?.assigned_at)}
        />
        <LabelValueLine
          label={pickLocalized('Sur place', 'On scene')}
          value={format.dateTime(timings?.on_scene_at)}
        />
        <LabelValueLine
          label={pickLocalized('Remise', 'Handover')}
          value={format.dateTime(timings?.handed_over_at)}
        />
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
    .filter((part) => part !== null)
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

function Records({ records }: { records: PrehospitalRecordRow[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <section>
      <SectionTitle title={pickLocalized('Fiche de prise en charge', 'Prehospital record')} />
      {records.length > 0 && (
        <Card>
          {records.map(({ at, kind, by, values, note }, index) => (
            <div key={index} className={styles.record}>
              <p>{`${format.dateTime(at)} • ${recordKinds.label(pickLocalized, kind)} • ${by ?? ''}`}</p>
              {[describeValues(pickLocalized, values), note].filter(Boolean).map((line) => (
                <p key={line} className={styles.small}>
                  {line}
                </p>
              ))}
            </div>
          ))}
        </Card>
      )}
    </section>
  );
}
