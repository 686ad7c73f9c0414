import { seedId } from '../engine/seed_id';

/** By the product's code in the registry, such as "PARA-500-CP". */
export const medicineId = (code: string): string => seedId(`medicine ${code}`);
