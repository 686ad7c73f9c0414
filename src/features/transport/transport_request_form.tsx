import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  TransportMissionRow,
  TransportOrganisationRow,
  TransportRequestParams,
} from '../../../contract/transport';
import { shortestNote } from '../../../contract/written_texts';
import { callAppRpc } from '../../core/backend/backend';
import type { JsonMap } from '../../core/backend/json_map';
import { FormDialog } from '../../core/form/form_dialog';
import { useFormField } from '../../core/form/form_field';
import type { Questions } from '../../core/form/form_item';
import type { Problems } from '../../core/form/form_map';
import { missingAnswer } from '../../core/form/form_problems';
import { textOf } from '../../core/form/text_answer';
import { useWhileOpen } from '../../core/navigation/page_context';
import { push } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import type { Wording } from '../../core/text/wording';
import { LabelValueLine } from '../../core/ui/facts/label_value_line';
import { SelectField } from '../../core/ui/fields/select_field';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { loadMyMissions, loadTransportOrganisations, transportMissions } from './transport_missions';
import styles from './transport_request_form.module.css';
import { explainTransport, transportPriorities } from './transport_words';

/** Those that she belongs to come first; where one stands in both lists, it is called as everybody calls it. */
export const mergeServices = (
  own: readonly TransportOrganisationRow[],
  all: readonly TransportOrganisationRow[],
): TransportOrganisationRow[] => [...new Map([...own, ...all].map((each) => [each.id, each])).values()];

async function loadTransportServices(): Promise<TransportOrganisationRow[]> {
  const [all, own] = await Promise.all([callAppRpc('transport_services'), loadTransportOrganisations()]);
  return mergeServices(own, all ?? []);
}

const transportServicesProvider = queryOptions({
  queryKey: ['transport_services'],
  queryFn: loadTransportServices,
});

const myMissionsProvider = queryOptions({ queryKey: ['my_transport_missions'], queryFn: loadMyMissions });

const isSame = (row: TransportMissionRow, sent: TransportRequestParams): boolean =>
  row.pickup_address === sent.pickup_address &&
  (row.destination ?? '') === sent.destination_text &&
  row.reason === sent.reason &&
  row.priority === sent.priority;

const tooShort: Wording = ['Au moins 3 caractères.', 'At least 3 characters.'];
const isLongEnough = (text: string) => (text.trim().length < shortestNote ? tooShort : null);

const questionsAbout = (hasRecord: boolean) =>
  [
    {
      kind: 'text',
      name: 'pickup',
      label: ['Lieu de prise en charge', 'Pickup place'],
      required: true,
      check: isLongEnough,
    },
    {
      kind: 'text',
      name: 'destination',
      label: ['Destination (établissement)', 'Destination (facility)'],
      required: true,
    },
    {
      kind: 'text',
      name: 'reason',
      label: ['Motif', 'Reason'],
      lines: 2,
      required: true,
      check: isLongEnough,
    },
    {
      kind: 'text',
      name: 'info',
      label: ['Informations disponibles sur le patient', 'Available patient information'],
      lines: 2,
      when: () => !hasRecord,
    },
    {
      kind: 'select',
      name: 'priority',
      label: ['Priorité', 'Priority'],
      look: 'segments',
      options: transportPriorities.options,
      assumed: 'URGENT',
    },
    {
      kind: 'text',
      name: 'basis',
      label: ['Priorité selon le protocole local (référence)', 'Priority per local protocol (reference)'],
    },
  ] as const satisfies Questions;

export interface NewTransport {
  /** None for somebody who has no record here, or whose record isn't open to whoever asks. */
  patientId?: string | null;
  patientLabel?: string;
  /** The emergency that it is for. */
  emergencyId?: string;
  /** What is known already. */
  start?: { reason: string; info: string };
}

/** Asks an ambulance service to carry a patient. */
export function TransportRequestForm({ patientId = null, patientLabel, emergencyId, start }: NewTransport) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  // Also whoever gives up after a failed try has to see whether it had arrived.
  useWhileOpen(() => () => void holders.invalidateQueries(transportMissions));
  // The first one is chosen until she chooses another.
  const serviceOf = (chosen: unknown): string =>
    textOf(chosen) || (holders.getQueryData(transportServicesProvider.queryKey)?.[0]?.id ?? '');
  const serviceQuestion = {
    kind: 'own',
    name: 'service',
    view: <ServiceField />,
    read: serviceOf,
    problems: ({ service }: JsonMap): Problems => (serviceOf(service) ? {} : { service: missingAnswer }),
  } as const;

  return (
    <FormDialog
      name="transport_request"
      about={emergencyId ?? patientId}
      ofNow
      start={start}
      title={pickLocalized('Demande de transport sanitaire', 'Medical transport request')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send request')}
      questions={[serviceQuestion, ...questionsAbout(patientId != null)] as const}
      explain={explainTransport}
      onIncomplete={() =>
        showMessageSnack(
          pickLocalized(
            'Service, lieu de prise en charge, destination et motif sont obligatoires.',
            'Service, pickup place, destination and reason are required.',
          ),
        )
      }
      save={async ({ service, pickup, destination, reason, info, priority, basis }, { createOnce }) => {
        await createOnce(
          {
            list: myMissionsProvider,
            rowsOf: (rows) => rows,
            isSame,
            madeAt: (row) => row.created_at,
            create: (p) => callAppRpc('request_transport', { p }),
          },
          {
            service_org_id: service,
            patient_id: patientId,
            patient_info: info,
            pickup_address: pickup,
            destination_text: destination,
            reason,
            priority,
            priority_basis: basis,
          },
        );
        // On the page of the missions it stands in the list.
        if (!patientLabel) return;
        showMessageSnack(pickLocalized('Demande de transport envoyée.', 'Transport request sent.'), {
          label: pickLocalized('Suivre', 'Follow'),
          onPress: () => void push('/transport'),
        });
      }}
    >
      <p className={styles.warning}>
        {pickLocalized(
          "En cas d'urgence vitale, appelez aussi les secours : n'attendez pas l'application.",
          'In a life-threatening emergency, also call emergency services: do not wait for the app.',
        )}
      </p>
      {patientLabel && <LabelValueLine label="Patient" value={patientLabel} />}
    </FormDialog>
  );
}

function ServiceField() {
  const pickLocalized = usePickLocalized();
  const services = useQuery(transportServicesProvider);
  const { value, error, change } = useFormField('service');
  return (
    <AsyncContent of={services}>
      {(rows) => (
        <SelectField
          label={pickLocalized("Service d'ambulance", 'Ambulance service')}
          required
          options={rows.map(({ id, name }) => ({ value: id, label: name }))}
          value={textOf(value) || (rows[0]?.id ?? null)}
          error={error}
          onChange={change}
        />
      )}
    </AsyncContent>
  );
}
