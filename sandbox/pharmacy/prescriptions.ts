import { addDays } from '../engine/days';
import { drawPaperCode } from '../engine/paper_code';
import { fingerprint } from '../engine/seal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { PrescriptionItem, PrescriptionVersion } from './tables';

export interface WrittenPrescription {
  id?: string;
  patientId: string;
  prescriberUserId: string;
  /** From today; with 0 it is valid until today ends. */
  validDays: number;
  lines: Omit<PrescriptionItem, 'id' | 'versionId' | 'lineNo'>[];
  /** Now, when nothing else is said. */
  createdAt?: string;
}

/** Freezes what was written. Until it is signed, nobody but its writer learns of it. */
export function createPrescription(
  { tables, clock }: World,
  { lines, validDays, createdAt = clock.now(), ...written }: WrittenPrescription,
): Readonly<PrescriptionVersion> {
  const { id: prescriptionId } = tables.prescriptions.insert({ ...written, status: 'DRAFT', createdAt });
  const validUntil = addDays(clock.dayOf(createdAt), validDays);
  const { patientId, prescriberUserId } = written;
  const version = tables.prescriptionVersions.insert({
    id: seedId(`version of ${prescriptionId}`),
    prescriptionId,
    status: 'DRAFT',
    validUntil,
    sha256: fingerprint({ patientId, prescriberUserId, validUntil, lines }),
    signedAt: null,
    isTestSignature: false,
    qrToken: null,
  });
  for (const [index, line] of lines.entries()) {
    const id = seedId(`line ${index + 1} of ${version.id}`);
    tables.prescriptionItems.insert({ ...line, id, versionId: version.id, lineNo: index + 1 });
  }
  return version;
}

/** Makes a version valid: from then on the patient has a code that pharmacies can read. */
export function signVersion(
  { tables, clock }: World,
  versionId: string,
  { isTest = false, signedAt = clock.now() } = {},
): Readonly<PrescriptionVersion> {
  const { prescriptionId } = tables.prescriptionVersions.mustGet(versionId);
  tables.prescriptions.update(prescriptionId, { status: 'SIGNED' });
  return tables.prescriptionVersions.update(versionId, {
    status: 'SIGNED',
    signedAt,
    isTestSignature: isTest,
    qrToken: drawPaperCode(),
  });
}

/** Both at once, without telling anybody. */
export function prescribe(
  world: World,
  written: WrittenPrescription,
  { isTest = false } = {},
): Readonly<PrescriptionVersion> {
  return signVersion(world, createPrescription(world, written).id, { isTest, signedAt: written.createdAt });
}
