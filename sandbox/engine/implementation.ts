import type { AnswerOf, ParamsOf } from '../../contract/backend';
import type { Tables } from '../tables';
import type { Caller } from './caller';
import type { World } from './world';

/** One answer for every procedure of a contract. What a refused one has written is taken back. */
export type Implementation<Procedures> = {
  [Name in keyof Procedures]: (
    params: ParamsOf<Procedures[Name]>,
    caller: Caller,
    tables: Tables,
    world: World,
  ) => AnswerOf<Procedures[Name]>;
};

/** The value that a column must have for whoever reads a table; null when any will do. */
export type Wanted = (column: string) => string | null;

/** For every table of a contract, the rows that the caller may see. */
export type Views<BackendTables> = {
  [Name in keyof BackendTables]: (
    caller: Caller,
    tables: Tables,
    world: World,
    wanted: Wanted,
  ) => BackendTables[Name][];
};

/** For the few tables that take new rows directly. */
export type Inserts<BackendTables> = {
  [Name in keyof BackendTables]?: (
    row: Partial<BackendTables[Name]>,
    caller: Caller,
    tables: Tables,
    world: World,
  ) => void;
};

type PartsOf<Line> = Line extends `${string}{${infer Part}}${infer Rest}` ? Part | PartsOf<Rest> : never;

interface Asked<Line, Request> {
  /** A JSON value, or bytes. */
  body: Request extends { body: infer Body } ? Body : undefined;
  /** What stood in the place of each `{…}` of the path. */
  parts: Record<PartsOf<Line>, string>;
}

/** One answer for every request to the operator's HTTP API. */
export type Requests<Contract> = {
  [Line in keyof Contract]: (
    asked: Asked<Line, Contract[Line]>,
    caller: Caller,
    tables: Tables,
    world: World,
  ) => AnswerOf<Contract[Line]>;
};

/** What people outside the application decide: agents, administrators, partners. */
export interface Decision {
  title: string;
  /** On whom or on what it can be taken now. */
  subjects(tables: Tables): { id: string; label: string }[];
  /** What has to be written with it: names and labels. */
  fields?: Record<string, string>;
  decide(subjectId: string, world: World, written: Record<string, string>): void;
}

/** What a tester can look at on the operator's page, the newest first; tests read the same rows. */
export interface Listing {
  title: string;
  /** The column whose texts a phone's camera can read from the page. */
  scanned?: string;
  rows(tables: Tables): Record<string, string | number | null>[];
}
