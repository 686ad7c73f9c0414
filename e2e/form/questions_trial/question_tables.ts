import type { Questions } from '../../../src/core/form/form_item';

/** Every table of questions, or what makes one, by its place. The build fills it in: see `question_tables_plugin.ts`. */
export const questionTables: Readonly<Record<string, Questions | ((...about: unknown[]) => Questions)>> = {};
