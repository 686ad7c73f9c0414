/** Puts what somebody has to act on before the rest, each as the backend has sorted it. */
export const waitingFirst = <Row>(rows: readonly Row[], isWaiting: (row: Row) => boolean): Row[] => [
  ...rows.filter(isWaiting),
  ...rows.filter((row) => !isWaiting(row)),
];
