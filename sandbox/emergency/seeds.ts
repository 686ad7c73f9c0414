import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

/** What departments have said about their free beds, one of them too long ago. */
export function seedBeds({ tables, clock }: World): void {
  const declare = (
    organisation: string,
    kind: string,
    freeBeds: number,
    totalBeds: number,
    hoursAgo: number,
  ) =>
    tables.bedDeclarations.insert({
      id: seedId(`department ${seedId(`organisation ${organisation}`)} ${kind}`),
      totalBeds,
      freeBeds,
      declaredAt: clock.now({ hours: -hoursAgo }),
    });
  declare('HOSPITAL', 'EMERGENCY', 4, 12, 1);
  declare('HOSPITAL', 'MATERNITY', 2, 20, 5);
  declare('Centre de santé de Tshikula', 'MATERNITY', 3, 6, 80);
}
