import type { Table } from '../engine/table';
import type { Tables } from '../tables';

/**
 * Whatever names one account or record names the other from now on, also where its files lie. What both have once, such
 * as a profile, stays as it was in the one that remains.
 */
export function moveEntries(tables: Tables, from: string, to: string): void {
  for (const table of Object.values(tables) as unknown as Table<{ id: string }>[]) {
    for (const { id, ...row } of table.all()) {
      const text = JSON.stringify(row);
      const moved = text.includes(from) ? JSON.parse(text.replaceAll(from, to)) : row;
      if (id !== from) {
        if (moved !== row) table.update(id, moved);
        continue;
      }
      table.remove(id);
      if (!table.get(to)) table.insert({ ...moved, id: to });
    }
  }
  dropDoubleCare(tables, to);
}

/** Whoever has cared for her by both belongs to her team once. */
function dropDoubleCare({ careRelations }: Tables, joinedId: string): void {
  const known = new Set<string>();
  const open = careRelations.where(
    ({ patientId, userId, endedAt }) => endedAt === null && [patientId, userId].includes(joinedId),
  );
  for (const { id, patientId, userId, role } of open) {
    const relation = `${patientId} ${userId} ${role}`;
    if (known.has(relation)) careRelations.remove(id);
    known.add(relation);
  }
}

/** Somebody gets an earlier record back: what she has told meanwhile moves into it, and where she lives now. */
export function returnRecord(tables: Tables, userId: string, patientId: string): void {
  const { patients } = tables;
  const meanwhile = patients.find((patient) => patient.userId === userId && patient.id !== patientId);
  if (meanwhile) {
    moveEntries(tables, meanwhile.id, patientId);
    const { zoneCode, addressLine, addressDetail, emergencyContact, heightCm } = meanwhile;
    const { bloodGroup, bloodGroupVerifiedAt } = meanwhile;
    const isGroupKnown = patients.mustGet(patientId).bloodGroupVerifiedAt !== null;
    patients.update(patientId, {
      // Whoever has moved has left the old flat as well.
      ...(addressLine && { addressLine, addressDetail }),
      ...(zoneCode && { zoneCode }),
      ...(emergencyContact && { emergencyContact }),
      ...(heightCm && { heightCm }),
      ...(bloodGroup && !isGroupKnown && { bloodGroup, bloodGroupVerifiedAt }),
    });
  }
  patients.update(patientId, { userId });
}
