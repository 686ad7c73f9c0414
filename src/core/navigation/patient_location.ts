/** Where a professional finds a patient; the name goes along, so that the page has it at once. */
export const patientLocation = (patientId: string, label: string) =>
  `/pro/patients/${patientId}?${labelQuery(label)}` as const;

export const prescribeLocation = (patientId: string, label: string) =>
  `/pro/patients/${patientId}/prescribe?${labelQuery(label)}` as const;

/** A name that was cut within a character has no form in an address. */
const labelQuery = (label: string) => `label=${encodeURIComponent(label.toWellFormed())}` as const;
