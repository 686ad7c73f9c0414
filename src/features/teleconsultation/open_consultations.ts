/** The teleconsultations that a professional has begun and not closed, by the patient: the record leads back to them. */
export const openConsultations = new Map<string, string>();
