import type { BedBoardRoomRow, BedBoardService } from '../../../../contract/facility/beds';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { pushView } from '../../../core/navigation/page_stack';
import { splitCommaList } from '../../../core/text/comma_list';
import { usePickLocalized } from '../../../core/text/language';
import { useFacilityChange } from '../console/facility_reads';
import { roomName } from './bed_board';

/** Registers a room of a service, with its beds. */
export const addFacilityRoom = (facilityId: string, service: BedBoardService): void =>
  void pushView(<AddRoomDialog facilityId={facilityId} service={service} />, 'dialog');

/** More beds in a room that is there already. */
export const addBeds = (facilityId: string, service: BedBoardService, room: BedBoardRoomRow): void =>
  void pushView(<AddBedsDialog facilityId={facilityId} service={service} room={room} />, 'dialog');

const beds = {
  kind: 'text',
  name: 'beds',
  label: ['Lits, séparés par des virgules (ex. A, B, C)', 'Beds, comma separated (e.g. A, B, C)'],
} as const;

const questions = [
  { kind: 'text', name: 'building', label: ['Bâtiment (facultatif)', 'Building (optional)'] },
  {
    kind: 'text',
    name: 'name',
    label: ['Nom ou numéro de la chambre', 'Room name or number'],
    required: true,
    missing: ['Indiquez le nom ou le numéro de la chambre.', 'Enter the name or number of the room.'],
  },
  beds,
] as const satisfies Questions;

const bedQuestions = [{ ...beds, required: true }] as const satisfies Questions;

const explain = refusalSentences({
  ALREADY_EXISTS: ['Vous avez écrit deux fois le même lit.', 'You have written the same bed twice.'],
});

interface AddRoomDialogProps {
  facilityId: string;
  service: BedBoardService;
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
      // A room that is there already gets the beds that it lacks: sent again, nothing exists twice.
      save={({ building, name, beds }) =>
        change(
          callAppRpc('save_facility_room', {
            p_department,
            p_building: building,
            p_name: name,
            p_beds: splitCommaList(beds),
          }),
        )
      }
    />
  );
}

function AddBedsDialog({ facilityId, service, room }: AddRoomDialogProps & { room: BedBoardRoomRow }) {
  const { department_id: p_department, department } = service;
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  const name = roomName(room);
  return (
    <FormDialog
      name="facility_beds"
      about={`${p_department} ${name}`}
      title={`${pickLocalized('Ajouter des lits', 'Add beds')} — ${name}`}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={bedQuestions}
      explain={explain}
      save={({ beds }) =>
        change(
          callAppRpc('save_facility_room', {
            p_department,
            p_building: room.building ?? '',
            p_name: room.name,
            p_beds: splitCommaList(beds),
          }),
        )
      }
    >
      <p>{department}</p>
    </FormDialog>
  );
}
