/** In characters, of whatever somebody has to write: a name, a title or a reason. */
export const shortestText = 2;
/** Of what somebody else reads and acts on: a subject, an address, or why a doctor has declined. */
export const shortestNote = 3;
