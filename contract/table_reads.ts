import type { BackendTables } from './backend';

/**
 * How rows are read: the REST client's own methods, as far as they are used, with every column checked. A related
 * table stands as a function in the rows of a contract, `calls(): CallRow` or `clinical_photos(): PhotoRow[]`, and is
 * read by `select('call_id, calls!inner(status)')`, after the columns.
 */
export interface RestClient {
  from<Name extends keyof BackendTables['public']>(table: Name): Table<BackendTables['public'][Name]>;
  schema<Schema extends keyof BackendTables>(
    name: Schema,
  ): { from<Name extends keyof BackendTables[Schema]>(table: Name): Table<BackendTables[Schema][Name]> };
}

export interface Table<Row> {
  /** Every column, or those of a text such as "id, status". */
  select(columns?: '*'): Rows<Row, Plain<Row>>;
  select<Text extends string>(
    columns: Text extends Sound<Selected<Row, Text>> ? Text : Sound<Selected<Row, Text>>,
  ): Rows<Row, RowOf<Selected<Row, Text>>>;
  insert(row: Partial<Plain<Row>>): Reply<null>;
}

interface Reply<Data> extends PromiseLike<{ data: Data; error: null } | { data: null; error: RestFailure }> {
  throwOnError(): PromiseLike<{ data: Data }>;
}

type RestFailure = Error & { code: string };

interface Rows<Row, Found> extends Reply<Found[]> {
  eq<Name extends Filterable<Row>>(column: Name, value: ValueOf<Row, Name>): this;
  neq<Name extends Filterable<Row>>(column: Name, value: ValueOf<Row, Name>): this;
  lt<Name extends Filterable<Row>>(column: Name, value: ValueOf<Row, Name>): this;
  lte<Name extends Filterable<Row>>(column: Name, value: ValueOf<Row, Name>): this;
  gt<Name extends Filterable<Row>>(column: Name, value: ValueOf<Row, Name>): this;
  gte<Name extends Filterable<Row>>(column: Name, value: ValueOf<Row, Name>): this;
  in<Name extends Filterable<Row>>(column: Name, values: readonly ValueOf<Row, Name>[]): this;
  notIn<Name extends Filterable<Row>>(column: Name, values: readonly ValueOf<Row, Name>[]): this;
  ilike(column: Filterable<Row>, pattern: string): this;
  is(column: Filterable<Row>, value: null | boolean): this;
  not(column: Filterable<Row>, operator: 'is', value: null | boolean): this;
  /** Conditions as the interface writes them, `a.is.null,and(b.eq."x",c.lt."y")`. */
  or<Text extends string>(
    conditions: Text extends Conditions<Row, Text> ? Text : Conditions<Row, Text>,
  ): this;
  order(column: ColumnOf<Row>, how?: { ascending?: boolean; nullsFirst?: boolean }): this;
  limit(count: number): this;
  /** Ends the request, which otherwise keeps its connection for as long as any answer may take. */
  abortSignal(signal: AbortSignal): this;
  range(first: number, last: number): this;
  /** Fails unless there is exactly one. */
  single(): Reply<Found>;
  maybeSingle(): Reply<Found | null>;
}

type ColumnOf<Row> = {
  [Name in keyof Row]: Row[Name] extends () => unknown ? never : Name;
}[keyof Row] &
  string;

type Plain<Row> = { [Name in ColumnOf<Row>]: Row[Name] };

type RelatedRow<Row, Name> = Name extends keyof Row
  ? Row[Name] extends () => infer Related
    ? NonNullable<Related extends (infer One)[] ? One : Related>
    : never
  : never;

type Filterable<Row> =
  | ColumnOf<Row>
  | {
      [Name in Exclude<keyof Row, ColumnOf<Row>> & string]: `${Name}.${ColumnOf<RelatedRow<Row, Name>>}`;
    }[Exclude<keyof Row, ColumnOf<Row>> & string];

type ValueOf<Row, Name> = NonNullable<
  Name extends keyof Row
    ? Row[Name]
    : Name extends `${infer Relation}.${infer Column}`
      ? ValueOf<RelatedRow<Row, Relation>, Column>
      : never
>;

type Trimmed<Text> = Text extends ` ${infer Rest}` ? Trimmed<Rest> : Text;

type Problem<Name> = `There is no column "${Name & string}"`;

/** What a selection names: pairs of a name and its type, and a problem for each wrong word. */
type Selected<Row, Text, Found = never> = Text extends `${infer Name}(${infer Inside})`
  ? Name extends `${infer First},${infer More}`
    ? Selected<Row, `${More}(${Inside})`, Found | Column<Row, Trimmed<First>>>
    : Found | Relation<Row, Trimmed<Name>, Inside>
  : Text extends `${infer First},${infer More}`
    ? Selected<Row, More, Found | Column<Row, Trimmed<First>>>
    : Found | Column<Row, Trimmed<Text>>;

type Column<Row, Name> = Name extends '*'
  ? { [Each in ColumnOf<Row>]: [Each, Row[Each]] }[ColumnOf<Row>]
  : Name extends ColumnOf<Row>
    ? [Name, Row[Name]]
    : Problem<Name>;

/** With "!inner" a row comes only together with its related one. */
type Relation<Row, Name, Inside> = Name extends `${infer Bare}!inner`
  ? Related<Row, Bare, Selected<RelatedRow<Row, Bare>, Inside>, never>
  : Related<Row, Name, Selected<RelatedRow<Row, Name>, Inside>, null>;

type Related<Row, Name, Entries, Missing> = Name extends keyof Row
  ? Row[Name] extends () => infer Answer
    ?
        | [Name, [Answer] extends [unknown[]] ? RowOf<Entries>[] : RowOf<Entries> | Extract<Answer, Missing>]
        | Extract<Entries, string>
    : Problem<Name>
  : Problem<Name>;

type RowOf<Entries> = {
  [Entry in Extract<Entries, [string, unknown]> as Entry[0]]: Entry[1];
};

/** Takes any text when there is no problem, and otherwise none. */
type Sound<Entries> = [Extract<Entries, string>] extends [never] ? unknown : Extract<Entries, string>;

type Conditions<Row, Text> = Text extends `${infer First},${infer More}`
  ? Condition<Row, First> & Conditions<Row, More>
  : Condition<Row, Text>;

type Condition<Row, Text> = Text extends `${'and' | 'or'}(${infer Inner}`
  ? Condition<Row, Inner>
  : Text extends `${infer Name}.${string}`
    ? Sound<Column<Row, Name>>
    : Problem<Text>;
