import { isSignOfFever } from '../../contract/measurements/judgement';
import {
  longestEffectNote,
  type OncologyRecordProcedures,
  type SideEffectField,
  strongestEffect,
} from '../../contract/oncology/record';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { judgedPatient } from '../measurements/ranges';
import { raiseClinicalAlert } from '../workspace/alerts';

/** What the care team wants to know; the most frequent first. */
export const sideEffectFields: readonly SideEffectField[] = [
  { field: 'fatigue', fr: 'Fatigue', en: 'Tiredness' },
  { field: 'nausea', fr: 'Nausées, vomissements', en: 'Nausea, vomiting' },
  { field: 'pain', fr: 'Douleurs', en: 'Pain' },
  { field: 'fever', fr: 'Fièvre, frissons', en: 'Fever, shivering' },
  { field: 'diarrhoea', fr: 'Diarrhée', en: 'Diarrhoea' },
  { field: 'constipation', fr: 'Constipation', en: 'Constipation' },
  { field: 'mouth', fr: 'Bouche douloureuse', en: 'Sore mouth' },
  { field: 'appetite', fr: "Perte d'appétit", en: 'Loss of appetite' },
  { field: 'numbness', fr: 'Mains ou pieds engourdis', en: 'Numb hands or feet' },
  { field: 'skin', fr: 'Peau irritée', en: 'Irritated skin' },
];

export const sideEffectProcedures: Implementation<Pick<OncologyRecordProcedures, 'onco_side_effect_report'>> =
  {
    onco_side_effect_report(sent, caller, tables, world) {
      const { p_patient: patientId, p_effects: effects, p_plan: planId } = sent;
      caller.mustActFor(patientId);
      const plan = planId === null ? null : tables.treatmentPlans.mustGet(planId);
      caller.must(plan === null || plan.patientId === patientId);
      const note = sent.p_note?.trim() || null;
      const felt = Object.entries(effects);
      const isKnown = felt.every(
        ([field, level]) =>
          Number.isInteger(level) &&
          level >= 1 &&
          level <= strongestEffect &&
          sideEffectFields.some((each) => each.field === field),
      );
      if (!isKnown || (note?.length ?? 0) > longestEffectNote)
        throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
      if (felt.length === 0 && note === null) throw new Refusal('SYMPTOMS_REQUIRED');

      const isWeakened = judgedPatient(tables, patientId, world.clock.now()).situations?.includes(
        'cancerTreatment',
      );
      const has = (field: SideEffectField) => (effects[field.field] ?? 0) > 0;
      const hasFever = isWeakened && sideEffectFields.some((field) => isSignOfFever(field) && has(field));
      const grave = sideEffectFields
        .filter(({ field }) => effects[field] === strongestEffect)
        .map(({ fr }) => fr);
      const signs = [
        ...(hasFever ? ['Fièvre ou frissons pendant le traitement'] : []),
        ...(grave.length > 0 ? [`Effet indésirable fort : ${grave.join(' ; ')}`] : []),
      ];
      const running = tables.treatmentPlans.where(
        (each) => each.patientId === patientId && each.status === 'ACTIVE',
      );
      const treatments = (plan ? [plan] : running).map(({ title }) => title).join(', ') || 'non précisé';
      const told =
        signs.length === 0
          ? 0
          : raiseClinicalAlert(world, {
              patientId,
              severity: 'URGENT',
              why: `${signs.join('. ')}. Traitement : ${treatments}`,
            });
      // One alert names all of them; where nobody follows the patient, it has reached nobody.
      const alerts = told > 0 ? 1 : 0;
      tables.sideEffectReports.insert({
        patientId,
        planId,
        effects,
        note,
        alerts,
        reportedAt: world.clock.now(),
      });
      return { alerts };
    },
  };
