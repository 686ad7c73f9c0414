import type { World } from '../engine/world';
import { latestResultOf, orderOf, statusOf, validResultOf } from '../laboratory/results';
import type { LabResult, Specimen } from '../laboratory/tables';
import { forPatient, type Indicator, patientName } from './indicator';

const results =
  (isMeant: (result: Readonly<LabResult>, world: World) => boolean): Indicator['items'] =>
  (world, organisationId) => {
    const { tables } = world;
    return tables.labResults
      .where(
        (result) =>
          isMeant(result, world) && orderOf(tables, result.itemId).organisationId === organisationId,
      )
      .map(({ itemId, validatedAt }) => {
        const { patientId, orderedAt } = orderOf(tables, itemId);
        return {
          at: validatedAt ?? orderedAt,
          label: tables.labOrderItems.mustGet(itemId).testName,
          detail: patientName(tables, patientId),
          patientId,
        };
      });
  };

const specimens =
  (statuses: Specimen['status'][]): Indicator['items'] =>
  ({ tables }, organisationId) =>
    tables.specimens
      .where(
        ({ orderId, status }) =>
          statuses.includes(status) && tables.labOrders.get(orderId)?.organisationId === organisationId,
      )
      .map(({ code, type, collectedAt }) => ({ at: collectedAt, label: code, detail: type }));

export const laboratoryFigures: Indicator[] = [
  {
    code: 'l_to_validate',
    label: ['Résultats à valider', 'Results to validate'],
    kind: 'action',
    scope: 'now',
    definition: 'Résultats saisis que personne n’a encore validés.',
    items: results(
      ({ id, itemId, status }, { tables }) =>
        status === 'PRELIMINARY' && latestResultOf(tables, itemId)?.id === id,
    ),
  },
  {
    code: 'l_critical',
    label: ['Résultats critiques sans accusé', 'Critical results not acknowledged'],
    kind: 'late',
    scope: 'now',
    definition: 'Résultats critiques validés que le prescripteur n’a pas confirmé avoir vus.',
    items: results(
      ({ id, itemId, isCritical }, { tables }) =>
        isCritical && validResultOf(tables, itemId)?.id === id && !tables.resultAcknowledgements.get(id),
    ),
  },
  {
    code: 'l_received',
    label: ['Prélèvements reçus', 'Specimens received'],
    kind: 'done',
    scope: 'period',
    definition: 'Prélèvements acceptés par le laboratoire, au jour du prélèvement.',
    items: specimens(['RECEIVED']),
  },
  {
    code: 'l_validated',
    label: ['Résultats validés', 'Validated results'],
    kind: 'validated',
    scope: 'period',
    definition: 'Résultats, au jour de leur validation ; une correction compte comme un résultat.',
    items: results(({ status }) => status === 'VALIDATED'),
  },
  {
    code: 'l_open_orders',
    label: ['Demandes sans tous leurs résultats', 'Orders without all their results'],
    kind: 'in_progress',
    scope: 'now',
    definition: "Demandes d'examen prises en charge dont il manque au moins un résultat validé.",
    items: ({ tables }, organisationId) =>
      tables.labOrders
        .where(
          (order) =>
            order.organisationId === organisationId &&
            ['ORDERED', 'PARTIALLY_RESULTED'].includes(statusOf(tables, order)),
        )
        .map(({ orderedAt, patientId }) => forPatient(tables, patientId, orderedAt)),
  },
  {
    code: 'l_collected',
    label: ['Prélèvements à recevoir', 'Specimens to receive'],
    kind: 'pending',
    scope: 'now',
    definition: 'Prélèvements faits qui ne sont pas encore arrivés au laboratoire.',
    items: specimens(['COLLECTED']),
  },
  {
    code: 'l_rejected',
    label: ['Prélèvements refusés', 'Rejected specimens'],
    kind: 'cancelled',
    scope: 'period',
    definition: 'Prélèvements refusés ou à refaire, au jour du prélèvement.',
    items: specimens(['REJECTED', 'RECOLLECT_REQUESTED']),
  },
];
