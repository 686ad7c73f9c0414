import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { TransportedPatient } from '../../../contract/transport';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { type Format, useFormat } from '../../core/text/use_format';
import { labelled } from '../../core/text/wording';
import { InfoNote } from '../../core/ui/facts/info_note';
import { LabelValueLine } from '../../core/ui/facts/label_value_line';
import { Card } from '../../core/ui/lists/card';
import type { Mission } from './mission_detail';
import styles from './mission_facts.module.css';
import { transportPriorityLabel, transportStatusLabel } from './transport_words';

function describePatient(pickLocalized: PickLocalized, format: Format, patient: TransportedPatient): string {
  const { name, birth_date, blood_group, allergies } = patient;
  return [
    name,
    birth_date && format.date(birth_date),
    blood_group,
    allergies?.length && labelled(pickLocalized, 'allergies', allergies.join(', ')),
  ]
    .filter(Boolean)
    .join(' • ');
}

/** What the mission is about. Above it stands what the patient mustn't be given. */
export function MissionFacts({ mission }: { mission: Mission }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { priority, priority_basis, vehicle, crew, patient } = mission;
  const basis = priority_basis == null ? '' : ` (${priority_basis})`;
  const allergies = patient?.allergies ?? [];
  const facts: [label: string, value: string | null | undefined][] = [
    [pickLocalized('Priorité', 'Priority'), transportPriorityLabel(pickLocalized, priority) + basis],
    [pickLocalized('Motif', 'Reason'), mission.reason],
    [pickLocalized('Prise en charge', 'Pickup'), mission.pickup_address],
    ['Destination', mission.destination ?? '—'],
    [pickLocalized('Demandé par', 'Requested by'), mission.requested_by ?? '—'],
    [pickLocalized('Véhicule', 'Vehicle'), vehicle?.plate],
    [pickLocalized('Équipage', 'Crew'), crew?.map(({ name }) => name).join(', ')],
    ['Patient', patient && describePatient(pickLocalized, format, patient)],
    [pickLocalized('Informations', 'Information'), mission.patient_info],
    [pickLocalized("Motif d'annulation", 'Cancellation reason'), mission.cancel_reason],
    [pickLocalized('Transmission', 'Handover'), mission.handover_note],
  ];
  return (
    <Card>
      {allergies.length > 0 && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="red">
          <strong>{labelled(pickLocalized, 'allergies', allergies.join(', '))}</strong>
        </InfoNote>
      )}
      <h2 className={styles.status}>{transportStatusLabel(pickLocalized, mission.status)}</h2>
      {facts.map(
        ([label, value]) =>
          value !== null && value !== undefined && <LabelValueLine key={label} label={label} value={value} />,
      )}
    </Card>
  );
}
