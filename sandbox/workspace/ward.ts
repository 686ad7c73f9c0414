import type { WardProcedures } from '../../contract/workspace/ward';
import { shortestNote } from '../../contract/written_texts';
import { staffOf } from '../engine/at_work';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { sharingBed } from '../permissions/care_of_stays';
import { hasDosesToCome } from '../pharmacy/doses';
import { endStay, keepNewborns } from './admissions';
import { alertsFor } from './alerts';
import { joinCare } from './join_care';

function mustWorkOnWard(caller: Caller, world: World, departmentId: string): string {
  const userId = caller.mustBeSignedIn();
  caller.must(caller.isVerifiedProfessional() && staffOf(world, departmentId).includes(userId));
  return userId;
}

export const wardProcedures: Implementation<Omit<WardProcedures, 'transfer_brief' | 'decide_transfer'>> = {
  department_board({ p_department: departmentId }, caller, tables, world) {
    mustWorkOnWard(caller, world, departmentId);
    const alerted = alertsFor(caller, world).map(({ patient_id }) => patient_id);
    /** Whoever is in danger stands first, also for the child who lies with her. */
    const placeOf = (patientId: string) => {
      const places = sharingBed(tables, patientId).map((id) => alerted.indexOf(id));
      return Math.min(...places.map((place) => (place < 0 ? alerted.length : place)));
    };
    return tables.admissions
      .where((stay) => stay.departmentId === departmentId && stay.dischargedAt === null)
      .map(({ id, patientId, admittedAt, reason }) => {
        const { fullName, dateOfBirth } = tables.patients.mustGet(patientId);
        return {
          admission_id: id,
          patient_id: patientId,
          label: fullName,
          age_years: world.clock.ageOf(dateOfBirth),
          admitted_at: admittedAt,
          reason,
          i_have_access: sharingBed(tables, patientId).every((id) => caller.caresFor(id)),
        };
      })
      .sort(
        (one, other) =>
          placeOf(one.patient_id) - placeOf(other.patient_id) || one.label.localeCompare(other.label, 'fr'),
      );
  },

  report_department_capacity(params, caller, tables, world) {
    const { p_department: id, p_total: totalBeds, p_available: freeBeds } = params;
    mustWorkOnWard(caller, world, id);
    if (!Number.isInteger(totalBeds) || totalBeds < 0 || freeBeds < 0 || freeBeds > totalBeds) {
      throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    }
    const declared = { totalBeds, freeBeds, declaredAt: world.clock.now() };
    if (tables.bedDeclarations.get(id)) tables.bedDeclarations.update(id, declared);
    else tables.bedDeclarations.insert({ id, ...declared });
    return null;
  },

  join_admission_care({ p_admission }, caller, tables, world) {
    const { departmentId, dischargedAt } = tables.admissions.mustGet(p_admission);
    const userId = mustWorkOnWard(caller, world, departmentId);
    caller.must(dischargedAt === null);
    joinCare(world, p_admission, userId);
    return null;
  },

  discharge_patient({ p_admission, p_note }, caller, tables, world) {
    const stay = tables.admissions.mustGet(p_admission);
    const userId = mustWorkOnWard(caller, world, stay.departmentId);
    const dischargeNote = p_note.trim();
    if (dischargeNote.length < shortestNote) throw new Refusal('REASON_REQUIRED');
    if (stay.dischargedAt !== null) {
      // The first answer was lost on its way.
      if (stay.dischargeNote === dischargeNote && stay.careUserIds.includes(userId)) return null;
      throw new Refusal('ALREADY_DECIDED', 409);
    }
    caller.mustCareFor(stay.patientId);
    keepNewborns(world, stay, (childId) => hasDosesToCome(world, childId));
    endStay(world, p_admission, {
      status: 'DISCHARGED',
      note: dischargeNote,
      event: `Sortie de l'hôpital : ${dischargeNote}`,
      userId,
    });
    tables.admissions.update(p_admission, { careUserIds: [...new Set([...stay.careUserIds, userId])] });
    world.notifySideOf(stay.patientId, {
      category: 'HOSPITAL_DISCHARGE',
      titleKey: 'notifHospitalDischarge',
    });
    return null;
  },
};
