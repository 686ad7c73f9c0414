import type { BedBoardRoomRow, BedBoardServiceRow } from '../../../../contract/facility/beds';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFacilityChange } from '../console/facility_reads';
import { bedBoardProvider, bedLabelsIn } from './bed_board';

/** Registers a room of a service, with its beds. */
export const addFacilityRoom = (facilityId: string, service: BedBoardServiceRow): void =>
  void pushView(<AddRoomDialog facilityId={facilityId} service={service} />, 'dialog');

const questions = [
  { kind: 'text', name: 'building', label: ['Bâtiment (facultatif)', 'Building (optional)'] },
  {
    kind: 'text',
    name: 'name',
    label: ['Nom ou numéro de la chambre', 'Room name or number'],
    required: true,
    missing: ['Indiquez le nom ou le numéro de la chambre.', 'Enter the name or number of the room.'],
  },
  {
    kind: 'text',
    name: 'beds',
    label: ['Lits, séparés par des virgules (ex. A, B, C)', 'Beds, comma separated (e.g. A, B, C)'],
  },
] as const satisfies Questions;

const explain = refusalSentences({
  ALREADY_EXISTS: [
    'Cette chambre existe déjà, ou deux de ses lits ont le même nom.',
    'This room exists already, or two of its beds have the same name.',
  ],
});

interface AddRoomDialogProps {
  facilityId: string;
  service: BedBoardServiceRow;
}

interface NewRoom {
  p_building: string;
  p_name: string;
  p_beds: string[];
}

function AddRoomDialog({ facilityId, service }: AddRoomDialogProps) {
  const { department_id: p_department, department } = service;
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  return (
    <FormDialog
      name="facility_room"
      about={p_department}
      title={`${pickLocalized('Chambre ou salle', 'Room')} — ${department}`}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      explain={explain}
      save={({ building, name, beds }, { createOnce }) =>
        createOnce(
          {
            list: bedBoardProvider(facilityId),
            rowsOf: (services: BedBoardServiceRow[]) =>
              services.find(({ department_id }) => department_id === p_department)?.rooms ?? [],
            isSame: (room: BedBoardRoomRow, sent: NewRoom) =>
              room.name === sent.p_name && (room.building ?? '') === sent.p_building,
            create: (room: NewRoom) => change(callAppRpc('save_facility_room', { p_department, ...room })),
          },
          { p_building: building, p_name: name, p_beds: bedLabelsIn(beds) },
        )
      }
    />
  );
}
