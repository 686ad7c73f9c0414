import type { RepresentedPatientSelection } from '../../core/account/active_patient';
import { currentHolders } from '../../core/account/holders';
import { displayName, representedPatientsProvider } from '../../core/account/represented_patients';
import { callAppRpc } from '../../core/backend/backend';
import { putFirst } from '../../core/state/put_first';
import { pickLocalized } from '../../core/text/language';
import { inboxProvider } from '../connect/inbox/inbox';
import { ConnectService } from '../connect/messages/connect_service';
import { myCareDoctorsProvider } from './care_doctors';

export interface Doctor {
  userId: string;
  name: string;
}

/** Whom somebody acts for; null when it is about herself. */
type About = RepresentedPatientSelection | null;

async function ownDoctors(): Promise<Doctor[]> {
  const doctors = await currentHolders().fetchQuery(myCareDoctorsProvider);
  return putFirst(doctors, ({ careRole }) => careRole === 'GENERAL_DOCTOR').map(
    ({ memberUserId, fullName }) => ({ userId: memberUserId, name: fullName }),
  );
}

/** Of somebody else's doctors the backend tells the names alone; the directory knows who they are. */
async function doctorsOf(patientId: string): Promise<Doctor[]> {
  const { team } = await callAppRpc('child_care_overview', { p_patient: patientId });
  const names = [...new Set(team?.flatMap(({ name }) => name ?? []))];
  const found = await Promise.all(
    names.map((name) =>
      callAppRpc('directory_search', { p_query: name, p_kind: 'DOCTOR', p_limit: 10, p_offset: 0 }),
    ),
  );
  return found.flatMap((rows, index) => {
    const [same, another] = rows.filter(({ name }) => name === names[index]);
    return same && !another ? { userId: same.target_id, name: same.name ?? '' } : [];
  });
}

/** Those who can be written to. */
export const findDoctors = (about: About): Promise<Doctor[]> => (about ? doctorsOf(about.id) : ownDoctors());

/** After a reload the page doesn't know it, and the doctor reads in it which of several children is meant. */
async function nameOf({ id, label }: RepresentedPatientSelection): Promise<string> {
  if (label) return label;
  const family = await currentHolders().fetchQuery(representedPatientsProvider);
  const child = family.find(({ patient_id }) => patient_id === id);
  return child ? displayName(child) : '';
}

/** Opens a conversation with one of them, or the one that there is; answers its id. */
export async function writeTo({ userId }: Doctor, patientId: string, about: About): Promise<string> {
  const name = about && (await nameOf(about));
  const subject = name
    ? pickLocalized(`Au sujet de ${name}`, `About ${name}`)
    : pickLocalized('Échange avec mon médecin', 'Conversation with my doctor');
  const id = await ConnectService.startCareConversation(patientId, userId, subject);
  void currentHolders().invalidateQueries(inboxProvider);
  return id;
}
