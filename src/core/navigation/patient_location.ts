/** Where a professional finds a patient; the name goes along, so that the page has it at once. */
export const patientLocation = (patientId: string, label: string) =>
  `/pro/patients/${patientId}?${labelQuery(label)}` as const;

export const prescribeLocation = (patientId: string, label: string) =>
  `/pro/patients/${patientId}/prescribe?${labelQuery(label)}` as const;

type PageAboutPatient =
  | '/medications'
  | '/measurements'
  | '/measurements/add'
  | '/measurements/breathing'
  | `/measurements/history/${string}`
  | '/records/timeline'
  | '/records/consultations'
  | '/records/consultations/history';

/**
 * A page about a child or somebody else who is represented. It names her, so that it is still about the same person
 * when it is loaded again.
 */
export const locationAbout = <Path extends PageAboutPatient>(path: Path, patientId: string, label: string) =>
  `${path}?patient=${patientId}&${labelQuery(label)}` as const;

/** A name that was cut within a character has no form in an address. */
const labelQuery = (label: string) => `label=${encodeURIComponent(label.toWellFormed())}` as const;
