import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { FacilityServiceParams, FacilityServiceRow } from '../../../../contract/facility/services';
import { shortestText } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { type Change, explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AboutFacility, useFacilityId } from '../console/about_facility';
import { useFacilityChange } from '../console/facility_reads';
import {
  facilityServicesProvider,
  facilitySupervisorsProvider,
  headToSend,
  paramsOf,
  serviceKinds,
  serviceStatuses,
  wholeText,
} from './facility_services';
import { WhoIsThere } from './who_is_there';

/** Declares a service, or changes one. */
export const editFacilityService = (facilityId: string, service: FacilityServiceRow | null): void =>
  void pushView(
    <AboutFacility value={facilityId}>
      <FacilityServiceDialog facilityId={facilityId} service={service} />
    </AboutFacility>,
    'dialog',
  );

const nobody = 'none';
const isActive = ({ service_status = 'ACTIVE' }) => service_status === 'ACTIVE';

const questions = [
  { kind: 'own', name: 'exists', read: (value: unknown) => value === true, view: null },
  {
    kind: 'select',
    name: 'kind',
    label: ['Type de service', 'Service type'],
    options: serviceKinds.options,
    assumed: 'OUTPATIENT',
    when: ({ exists }) => exists !== true,
  },
  {
    kind: 'text',
    name: 'name',
    label: ['Nom du service', 'Service name'],
    required: true,
    fewest: shortestText,
    missing: ['Indiquez le nom du service.', 'Enter the name of the service.'],
  },
  {
    kind: 'select',
    name: 'service_status',
    label: ['Statut', 'Status'],
    options: serviceStatuses.options,
    assumed: 'ACTIVE',
  },
  {
    kind: 'text',
    name: 'status_note',
    label: ['Motif (obligatoire)', 'Reason (required)'],
    required: true,
    fewest: shortestText,
    missing: ['Indiquez le motif.', 'Enter the reason.'],
    when: (values) => !isActive(values),
  },
  { kind: 'own', name: 'id', view: <WhoIsThere />, when: (values) => !isActive(values) },
  // The reason is kept and sent, also while nobody is asked for it.
  {
    kind: 'own',
    name: 'status_note',
    read: (value: unknown) => textOf(value).trim(),
    view: null,
    when: isActive,
  },
  {
    kind: 'own',
    name: 'head_user_id',
    read: (value: unknown) => (value === nobody ? '' : textOf(value)),
    view: <HeadField />,
  },
  { kind: 'own', name: 'head', view: null },
  { kind: 'text', name: 'opening_hours', label: ['Horaires', 'Hours'] },
  { kind: 'text', name: 'internal_contact', label: ['Contact interne', 'Internal contact'] },
  {
    kind: 'row',
    items: [
      { kind: 'decimal', name: 'declared_beds', label: ['Lits déclarés', 'Declared beds'] },
      { kind: 'decimal', name: 'declared_rooms', label: ['Salles déclarées', 'Declared rooms'] },
    ],
  },
] as const satisfies Questions;

const labels: Record<keyof FacilityServiceParams, Wording> = {
  kind: ['Type de service', 'Service type'],
  name: ['Nom du service', 'Service name'],
  service_status: ['Statut', 'Status'],
  status_note: ['Motif', 'Reason'],
  head_user_id: ['Responsable du service', 'Head of service'],
  opening_hours: ['Horaires', 'Hours'],
  internal_contact: ['Contact interne', 'Internal contact'],
  declared_beds: ['Lits déclarés', 'Declared beds'],
  declared_rooms: ['Salles déclarées', 'Declared rooms'],
};

function describe(name: keyof FacilityServiceParams, value: string): Change {
  // The name behind an id stands on the card.
  if (name === 'head_user_id') return { label: labels[name], value: null };
  return {
    label: labels[name],
    value: name === 'service_status' ? serviceStatuses.wording(value) : value,
  };
}

interface FacilityServiceDialogProps {
  facilityId: string;
  /** Null for a new one. */
  service: FacilityServiceRow | null;
}

function FacilityServiceDialog({ facilityId, service }: FacilityServiceDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const change = useFacilityChange(facilityId);
  const services = facilityServicesProvider(facilityId);
  const join = useJoinedChanges(service && paramsOf(service), describe);
  const send = (p_id: string | null, p: FacilityServiceParams) =>
    change(callAppRpc('save_facility_service', { p_org: facilityId, p_id, p }));
  return (
    <FormDialog
      name="facility_service"
      about={service?.id ?? `new ${facilityId}`}
      title={
        service
          ? pickLocalized('Modifier le service', 'Edit service')
          : pickLocalized('Déclarer un service', 'Declare a service')
      }
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      start={
        service
          ? {
              exists: true,
              id: service.id,
              name: service.name,
              service_status: service.service_status,
              status_note: service.status_note ?? '',
              head_user_id: service.head_user_id ?? nobody,
              head: service.head,
              opening_hours: service.opening_hours ?? '',
              internal_contact: service.internal_contact ?? '',
              declared_beds: service.declared_beds,
              declared_rooms: service.declared_rooms,
            }
          : {}
      }
      explain={explainingClashes()}
      save={async (answers, { createOnce }) => {
        const supervisors = holders.getQueryData(facilitySupervisorsProvider(facilityId).queryKey);
        const typed: FacilityServiceParams = {
          kind: service?.kind ?? answers.kind ?? 'OUTPATIENT',
          name: answers.name,
          service_status: answers.service_status,
          status_note: answers.status_note,
          head_user_id: headToSend(answers.head_user_id, supervisors),
          opening_hours: answers.opening_hours,
          internal_contact: answers.internal_contact,
          declared_beds: wholeText(answers.declared_beds),
          declared_rooms: wholeText(answers.declared_rooms),
        };
        if (service) {
          const now = (await holders.fetchQuery(services)).find(({ id }) => id === service.id);
          await send(service.id, now ? join(typed, paramsOf(now)) : typed);
          return;
        }
        await createOnce(
          {
            list: services,
            rowsOf: (rows) => rows,
            isSame: ({ name, kind }: FacilityServiceRow, sent: FacilityServiceParams) =>
              name === sent.name && kind === sent.kind,
            create: (p: FacilityServiceParams) => send(null, p),
          },
          typed,
        );
      }}
    />
  );
}

/** Who leads the service; whoever did so before stays in sight while the others can't be read. */
function HeadField() {
  const pickLocalized = usePickLocalized();
  const supervisors = useQuery(facilitySupervisorsProvider(useFacilityId()));
  const { value, change } = useFormField('head_user_id');
  const headName = useFormResult(({ head }) => textOf(head));
  const chosen = textOf(value) || nobody;
  const others =
    supervisors.data ?? (chosen === nobody || !headName ? [] : [{ user_id: chosen, name: headName }]);
  const options = [
    { value: nobody, label: pickLocalized('— Aucun responsable —', '— No head —') },
    ...others.map(({ user_id, name }) => ({ value: user_id, label: name })),
  ];
  return (
    <SelectField
      label={pickLocalized('Responsable du service', 'Head of service')}
      options={options}
      value={options.some((option) => option.value === chosen) ? chosen : nobody}
      onChange={change}
      note={
        supervisors.isError
          ? pickLocalized(
              "Les responsables possibles n'ont pas pu être lus.",
              'The possible heads could not be read.',
            )
          : undefined
      }
    />
  );
}
