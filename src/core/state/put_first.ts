/** Puts some rows before all others, such as those that wait for an answer; otherwise they keep their order. */
export const putFirst = <Row>(rows: readonly Row[], comesFirst: (row: Row) => boolean): Row[] => [
  ...rows.filter(comesFirst),
  ...rows.filter((row) => !comesFirst(row)),
];
