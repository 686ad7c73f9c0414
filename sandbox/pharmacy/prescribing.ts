import { isOpenPrescription } from '../../contract/pharmacy/my_prescriptions';
import type {
  PrescribingProcedures,
  PrescribingRequests,
  WrittenItem,
} from '../../contract/pharmacy/prescribing';
import type { Decision, Implementation, Requests } from '../engine/implementation';
import { NoAnswer, Refusal } from '../engine/refusal';
import { isInHospital } from '../permissions/care_of_stays';
import type { Tables } from '../tables';
import { signedLinesOf } from './my_prescriptions';
import { cancelOrders } from './orders';
import { findingsIn, mustBePrescribable } from './prescription_checks';
import { createPrescription, signVersion, type WrittenPrescription } from './prescriptions';
import { startTreatment } from './sales';
import { stopTreatments } from './stopped_treatments';
import { answerSubstitutions } from './substitutions';
import { checkStates, type PrescriptionServices, signatureStates } from './tables';

const working: PrescriptionServices = { id: 'services', checks: 'WORKING', signature: 'REAL' };

const servicesOf = ({ prescriptionServices }: Tables) => prescriptionServices.get(working.id) ?? working;

function change({ prescriptionServices }: Tables, changes: Partial<Omit<PrescriptionServices, 'id'>>): void {
  if (!prescriptionServices.get(working.id)) prescriptionServices.insert(working);
  prescriptionServices.update(working.id, changes);
}

const lineOf = (item: WrittenItem): WrittenPrescription['lines'][number] => ({
  catalogId: item.catalog_id ?? null,
  offCatalogReason: item.off_catalog_reason ?? null,
  medicationName: item.medication_name,
  strength: item.strength || null,
  form: item.form || null,
  doseText: item.dose_text,
  frequencyText: item.frequency_text,
  timesPerDay: item.times_per_day,
  doseTimes: item.dose_times,
  durationDays: item.duration_days ?? null,
  quantity: item.quantity,
  quantityUnit: item.quantity_unit,
});

export const prescribingProcedures: Implementation<PrescribingProcedures> = {
  prescription_checks({ p_patient, p_items }, caller, tables) {
    mustBePrescribable(caller, tables, p_patient, p_items);
    const { checks } = servicesOf(tables);
    if (checks === 'SILENT') throw new NoAnswer();
    if (checks === 'FAILING') throw new Refusal('RETRY_LATER', 503);
    const isEnglish = tables.profiles.get(caller.userId)?.locale === 'en';
    return {
      checks: findingsIn(tables, p_patient, p_items, isEnglish),
      interactions_note: isEnglish
        ? 'Interactions between medicines are not checked here.'
        : 'Les interactions entre médicaments ne sont pas vérifiées ici.',
    };
  },

  create_prescription({ p_patient: patientId, p_items, p_valid_days: validDays }, caller, tables, world) {
    mustBePrescribable(caller, tables, patientId, p_items);
    const prescriberUserId = caller.mustBeSignedIn();
    const lines = p_items.map(lineOf);
    return { version_id: createPrescription(world, { patientId, prescriberUserId, validDays, lines }).id };
  },
};

export const prescribingRequests: Requests<PrescribingRequests> = {
  'POST /prescriptions/versions/{id}/sign'({ parts }, caller, tables, world) {
    const version = tables.prescriptionVersions.mustGet(parts.id);
    const { patientId, prescriberUserId } = tables.prescriptions.mustGet(version.prescriptionId);
    caller.must(prescriberUserId === caller.userId);
    if (version.status === 'SIGNED') return { test_signature: version.isTestSignature };
    mustBePrescribable(caller, tables, patientId, []);
    const { signature } = servicesOf(tables);
    if (signature === 'SILENT') throw new NoAnswer();
    if (signature === 'NOT_CONFIGURED') throw new Refusal('SIGNATURE_PROVIDER_NOT_CONFIGURED', 503);
    if (signature === 'FAILING') throw new Refusal('RETRY_LATER', 503);
    const { isTestSignature } = signVersion(world, version.id, { isTest: signature === 'TEST' });
    world.notifySideOf(patientId, {
      category: 'PRESCRIPTION_AVAILABLE',
      titleKey: 'notifPrescriptionAvailable',
    });
    answerSubstitutions(world, version.id);
    // Who lies in a hospital is given it there, and buys nothing before.
    if (isInHospital(tables, patientId)) {
      for (const { id } of signedLinesOf(tables, version.prescriptionId)) startTreatment(world, id);
    }
    return { test_signature: isTestSignature };
  },
};

const subjectsOf = (states: Record<string, string>) => () =>
  Object.entries(states).map(([id, label]) => ({ id, label }));

export const prescribingDecisions: Record<string, Decision> = {
  set_prescription_checks: {
    title: 'Change what the safety checks of prescriptions do from now on',
    subjects: subjectsOf(checkStates),
    decide: (chosen, { tables }) => change(tables, { checks: chosen as PrescriptionServices['checks'] }),
  },
  set_prescription_signature: {
    title: 'Change how prescriptions are signed from now on',
    subjects: subjectsOf(signatureStates),
    decide: (chosen, { tables }) =>
      change(tables, { signature: chosen as PrescriptionServices['signature'] }),
  },
  revoke_prescription: {
    title: 'Cancel a signed prescription, as its doctor would',
    subjects: ({ prescriptions, prescriptionVersions, patients, prescriptionItems }) =>
      prescriptionVersions
        .where(({ status, prescriptionId }) => {
          const prescription = prescriptions.mustGet(prescriptionId);
          return status === 'SIGNED' && isOpenPrescription(prescription.status);
        })
        .map(({ id, prescriptionId }) => {
          const patient = patients.get(prescriptions.mustGet(prescriptionId).patientId);
          const medicines = prescriptionItems.where(({ versionId }) => versionId === id);
          const names = medicines.map(({ medicationName }) => medicationName).join(', ');
          return { id: prescriptionId, label: `${patient?.fullName}: ${names}` };
        }),
    decide(prescriptionId, world) {
      const { patientId } = world.tables.prescriptions.update(prescriptionId, { status: 'REVOKED' });
      cancelOrders(world.tables, (order) => order.prescriptionId === prescriptionId);
      world.notifySideOf(patientId, {
        category: 'PRESCRIPTION_REVOKED',
        titleKey: 'notifPrescriptionRevoked',
      });
      const lines = signedLinesOf(world.tables, prescriptionId).map(({ id }) => id);
      stopTreatments(world, patientId, lines);
    },
  },
};
