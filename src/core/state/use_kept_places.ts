import { useState } from 'react';

/**
 * A list in which what somebody has answered keeps its place until she leaves the page, although it is listed no more:
 * otherwise the next thing comes to lie under her finger.
 */
export function useKeptPlaces<Row>(rows: readonly Row[], idOf: (row: Row) => string) {
  const [kept, setKept] = useState<readonly { row: Row; place: number }[]>([]);
  const isListed = (row: Row) => rows.some((each) => idOf(each) === idOf(row));
  const shown = [...rows];
  for (const { row, place } of kept.toSorted((one, other) => one.place - other.place)) {
    if (!isListed(row)) shown.splice(place, 0, row);
  }
  return {
    shown,
    isListed,
    keepPlace: (row: Row) =>
      setKept((known) => [
        ...known.filter((each) => idOf(each.row) !== idOf(row)),
        { row, place: shown.findIndex((each) => idOf(each) === idOf(row)) },
      ]),
  };
}
