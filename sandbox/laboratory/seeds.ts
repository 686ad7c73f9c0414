import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { enterResult } from './results';
import type { LabOrder } from './tables';

type Limits = [referenceLow: number | null, referenceHigh: number | null, low?: number, high?: number];
type Result = [value: number | string, unit: string | null, limits?: Limits, correctionReason?: string];

/** Orders of every state: with all results, some, none yet, and one that was cancelled. */
export function seedLaboratory(world: World): void {
  const { tables, clock } = world;

  /** The versions of each test, the first one first; where the last one waits, nobody has validated it yet. */
  const order = (
    patient: string,
    category: LabOrder['category'],
    daysAgo: number,
    tests: Record<string, { versions?: Result[]; waiting?: Result }>,
    cancelledAt: string | null = null,
  ) => {
    const orderedAt = clock.now({ days: -daysAgo });
    const { id: orderId } = tables.labOrders.insert({
      id: seedId(`lab order ${patient} ${daysAgo}`),
      patientId: seedId(`patient ${patient}`),
      prescriberUserId: seedUserId('DOCTOR'),
      category,
      orderedAt,
      cancelledAt,
    });
    for (const [index, [testName, { versions = [], waiting }]] of Object.entries(tests).entries()) {
      const { id: itemId } = tables.labOrderItems.insert({
        id: seedId(`lab test ${orderId} ${testName}`),
        orderId,
        lineNo: index + 1,
        testName,
      });
      const enter = ([value, unit, limits = [null, null], correctionReason]: Result) => {
        const [referenceLow, referenceHigh, criticalLow = null, criticalHigh = null] = limits;
        const isNumber = typeof value === 'number';
        return enterResult(world, {
          itemId,
          valueNumeric: isNumber ? value : null,
          valueText: isNumber ? null : value,
          unit,
          referenceLow,
          referenceHigh,
          criticalLow,
          criticalHigh,
          correctionReason: correctionReason ?? null,
        });
      };
      for (const version of versions) {
        tables.labResults.update(enter(version).id, { status: 'VALIDATED', validatedAt: orderedAt });
      }
      if (waiting) enter(waiting);
    }
  };

  const creatinine: Limits = [45, 84, 20, 450];
  order('PATIENT', 'BIOLOGY', 1, {
    Potassium: { waiting: [6.8, 'mmol/L', [3.5, 5.1, 2.8, 6.2]] },
    Sodium: {},
  });
  order('PATIENT', 'BIOLOGY', 5, {
    Hémoglobine: { versions: [[10.9, 'g/dL', [12, 16, 7, 20]]] },
    'Glycémie à jeun': { versions: [[5.1, 'mmol/L', [3.9, 6.1, 2.5, 25]]] },
    Créatinine: {
      versions: [
        [182, 'µmol/L', creatinine],
        [82, 'µmol/L', creatinine, 'Erreur de saisie'],
      ],
    },
    'Goutte épaisse': { versions: [['Négative', null]] },
    'Hémoglobine glyquée': {},
  });
  order('PATIENT', 'IMAGING', 40, {
    'Échographie abdominale': { versions: [['Foie, rate et reins de taille normale.', null]] },
  });
  order('PATIENT', 'BIOLOGY', 75, { 'Bilan lipidique': {} }, clock.now({ days: -74 }));
  order('Nathan', 'BIOLOGY', 12, { 'Goutte épaisse': { versions: [['Positive', null]] } });
  order('NURSE', 'BIOLOGY', 8, { 'Antigène HBs': { versions: [['Négatif', null]] } });
}
