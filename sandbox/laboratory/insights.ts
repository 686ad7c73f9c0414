import type { World } from '../engine/world';

const outside = { LOW: 'plus bas que', HIGH: 'plus haut que' } as const;

/** The latest validated results, and which of them lie outside what the laboratory expects. */
export function labExplanation({ tables }: World, patientId: string) {
  const results = tables.labOrders
    .where((order) => order.patientId === patientId)
    .sort((one, other) => other.orderedAt.localeCompare(one.orderedAt))
    .flatMap(({ id }) => tables.labOrderItems.where(({ orderId }) => orderId === id))
    .flatMap(({ id, testName }) => {
      const latest = tables.labResults
        .where(({ itemId, status }) => itemId === id && status === 'VALIDATED')
        .at(-1);
      return latest ? { ...latest, testName } : [];
    });
  if (results.length === 0) return { observations: ["Aucun résultat validé : il n'y a rien à expliquer."] };
  return {
    alerts: results.flatMap(({ flag, testName, isCritical }) =>
      flag === 'LOW' || flag === 'HIGH'
        ? `${testName} : ${outside[flag]} ce que le laboratoire attend${isCritical ? ', de façon dangereuse' : ''}.`
        : [],
    ),
    observations: results.map(({ testName, valueNumeric, valueText, unit }) =>
      [testName, [valueNumeric?.toLocaleString('fr') ?? valueText, unit].filter(Boolean).join(' ')].join(
        ' : ',
      ),
    ),
    questions_to_ask_doctor: ['Que veulent dire ces résultats pour moi ?', 'Faut-il les refaire ?'],
    orientation: results.some(({ flag }) => flag in outside) ? 'SEE_DOCTOR_SOON' : 'CONTACT_YOUR_DOCTOR',
  };
}
