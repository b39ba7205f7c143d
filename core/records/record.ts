// "@__NO_SIDE_EFFECTS__" lets the build leave out the records that a page doesn't read.

/**
 * Reads a row that the server sent into its type. `fields` names every field that is never null, with what stands in for a
 * missing one, or as `needed`; of the others, only those that hold money (`amount`) or rows. `deduce` gives fields that
 * follow from others. `timer.ts` shows how it is done.
 */
// @__NO_SIDE_EFFECTS__
export function record<Row extends object>(
  fields: Fields<Row>,
  deduce?: (sent: Partial<Row>) => Partial<Row>,
): Reader<Row> & { readonly fields: Fields<Row> } {
  const read = readFields(fields, deduce);
  const standIn = read({}, () => {}, ''); // none while a field is needed
  return Object.assign(new Reader(read, standIn), { fields });
}

/** Without this field a row is left out, and an answer counts as none. */
export const needed = Symbol('needed');

/** Null is an empty list. Rows that cannot be used are left out. */
// @__NO_SIDE_EFFECTS__
export function list<Row>(row: Reader<Row>): Reader<readonly Row[]> {
  return new Reader<readonly Row[]>((sent, reportMissing, field) => {
    if (typeof sent !== 'object') return undefined;
    // A list with gaps arrives as a record.
    const rows = Object.values(sent ?? []).map((each) => row.read(each, reportMissing, field));
    return rows.filter((each) => each !== undefined);
  }, []);
}

/** A list that goes back to the server whole: one that lacked a row would delete it there, and so would null. */
// @__NO_SIDE_EFFECTS__
export function wholeList<Row>(row: Reader<Row>): Reader<readonly Row[]> {
  const rows = list(row);
  return new Reader<readonly Row[]>((sent, reportMissing, field) => {
    const read = rows.read(sent, reportMissing, field);
    return sent && read?.length === Object.values(sent).length ? read : undefined;
  }, []);
}

/** As `wholeList`, where the row around it goes back whole as well: without the list, it is none. */
// @__NO_SIDE_EFFECTS__
export const neededList = <Row>(row: Reader<Row>) => new Reader(wholeList(row).read);

/** As `wholeList`, for a row that is shown all the same: null where not all could be read. */
// @__NO_SIDE_EFFECTS__
export const wholeListOrNone = <Row>(row: Reader<Row>) =>
  new Reader<readonly Row[] | null>((...sent) => wholeList(row).read(...sent) ?? null);

/** Values under keys of their own, such as months. */
// @__NO_SIDE_EFFECTS__
export function byKey<Value>(value: Reader<Value>): Reader<Readonly<Record<string, Value>>> {
  return new Reader<Readonly<Record<string, Value>>>((sent, reportMissing, field) => {
    if (typeof sent !== 'object') return undefined;
    const values = Object.entries(sent ?? {}).map(([key, each]) => [key, value.read(each, reportMissing, field)]);
    return Object.fromEntries(values.filter(([, each]) => each !== undefined)) as Record<string, Value>;
  }, {});
}

/** What a screen can do without, such as the totals in the answer to a save. A missing list is empty. */
// @__NO_SIDE_EFFECTS__
export function maybe<Value>({ read, standIn }: Reader<Value>): Maybe<Value> {
  return new Maybe(read, standIn === null || Array.isArray(standIn) ? standIn : undefined);
}

/** Reads what a request answers. The lists and records in it are what was asked for: without one, it is no answer. */
// @__NO_SIDE_EFFECTS__
export function answer<Answer extends object>(
  fields: Fields<Answer>,
  deduce?: (sent: Partial<Answer>) => Partial<Answer>,
): Reader<Answer> {
  const isAskedFor = (field: unknown): field is Reader<unknown> =>
    field instanceof Reader && !(field instanceof Maybe) && field !== amount;
  const strict = Object.entries(fields).map(([name, field]: [string, unknown]) => {
    return [name, isAskedFor(field) ? new Reader(field.read) : field];
  });
  return new Reader(readFields<Answer>(Object.fromEntries(strict) as Fields<Answer>, deduce));
}

/** The row without the stand-ins that it still holds: neither the server nor a fuller row may take them for the truth. */
export function withoutStandIns<Row extends object>(row: Row): Row {
  if (!(STAND_INS in row)) return row;
  const { [STAND_INS]: standIns, ...sent } = row as Row & { readonly [STAND_INS]: Partial<Row> };
  const fields = Object.entries(sent).filter(([name, value]) => standIns[name as keyof Row] !== value);
  return Object.fromEntries(fields) as Row;
}

/** The row with what stands for fields that it lacks, noted as such. */
export function withStandIns<Row extends object>(row: Row, standIns: Partial<Row>): Row {
  const { [STAND_INS]: others } = row as Row & { readonly [STAND_INS]?: Partial<Row> };
  return { ...row, ...standIns, [STAND_INS]: { ...others, ...standIns } };
}

/** Where a row notes the stand-ins that it holds, by field. Copies of the row keep it. */
const STAND_INS = Symbol('stand-ins');

/** Makes a value of its type of what the server sent. */
export class Reader<Value> {
  /** Gives `undefined` for what is no such value. */
  readonly read: (sent: unknown, reportMissing: ReportMissing, field: string) => Value | undefined;
  /** Takes the place of a missing value. Where there is none, the whole row is left out. */
  readonly standIn: Value | undefined;
  constructor(read: Reader<Value>['read'], standIn?: Value) {
    this.read = read;
    this.standIn = standIn;
  }
}

/** Reads what a screen can do without. */
export class Maybe<Value> extends Reader<Value> {
  readonly isOptional = true;
}

/** Money, rates and hours, which may come as decimal text. Null for what is no number: nobody counts with it. */
export const amount = new Reader<number | null>(toNumber, null);

/** As `needed`, for numbers, which may come as text, and for yes and no, which may come as 1 and 0. */
export const neededNumber = new Reader((sent) => toNumber(sent) ?? undefined);
export const neededFlag = new Reader((sent) => toBoolean(sent) ?? undefined);

/** Text that may be missing. Whatever is neither text nor a number would stop the screen that shows it. */
export const text = new Maybe(toText);
export const neededText = new Reader(toText);

/** The first characters of a date; "0000-00-00" is none. */
// @__NO_SIDE_EFFECTS__
const dateText = (length?: number) =>
  new Maybe((sent) =>
    typeof sent === 'string' && /^(?!0000)\d{4}-\d\d-\d\d/.test(sent) ? sent.slice(0, length) : undefined,
  );

/** "YYYY-MM-DD", which some answers give with a time. */
export const day = dateText(10);
export const instant = dateText();

/** As `needed`, for ids: some are numbers, some are texts. */
export const neededId = new Reader<never>((sent) =>
  typeof sent === 'string' || typeof sent === 'number' ? (sent as never) : undefined,
);

/** Told the path of each field that the server left out, such as "timers.status". */
export type ReportMissing = (field: string) => unknown;

/** All fields that are never null, and of the others those that need a reader. */
export type Fields<Row> = { readonly [Name in NeverNull<Row>]: Field<Row[Name]> } & {
  readonly [Name in keyof Row]?: Field<Row[Name]> | Maybe<NonNullable<Row[Name]>>;
};

type Field<Value> = Value | Reader<Value> | (IsNumber<Value> extends true ? never : typeof needed);

/** Ids and counts may come as text, which equals no number: `neededNumber` reads them. */
type IsNumber<Value> = [Value] extends [number] ? (number extends Value ? true : false) : false;

type NeverNull<Row> = {
  [Name in keyof Row]-?: null extends Row[Name] ? never : undefined extends Row[Name] ? never : Name;
}[keyof Row];

function readFields<Row extends object>(
  fields: Fields<Row>,
  deduce?: (sent: Partial<Row>) => Partial<Row>,
): Reader<Row>['read'] {
  const readers = Object.entries(fields).map(([name, field]) => [name, toReader(field)] as const);
  return (sent, reportMissing, place) => {
    if (typeof sent !== 'object' || sent === null) return undefined;
    if (Array.isArray(sent) && sent.length > 0) return undefined; // a record without fields may arrive as an empty list
    const row: Record<string, unknown> = { ...sent };
    if (deduce) for (const [name, value] of Object.entries(deduce(sent as Partial<Row>))) row[name] ??= value;
    const standIns: Record<string, unknown> = {};
    for (const [name, reader] of readers) {
      const path = place ? `${place}.${name}` : name;
      const value = reader.read(row[name], reportMissing, path);
      const isOptional = reader instanceof Maybe;
      if (value === undefined && !isOptional) reportMissing(path);

      if (value !== undefined) row[name] = value;
      else if (reader.standIn !== undefined) row[name] = standIns[name] = reader.standIn;
      else if (!isOptional) return undefined;
      else if (row[name] !== undefined) row[name] = null;
    }
    return (Object.keys(standIns).length > 0 ? { ...row, [STAND_INS]: standIns } : row) as Row;
  };
}

/** A stand-in says of which kind the values are. */
function toReader(field: unknown): Reader<unknown> {
  if (field instanceof Reader) return field as Reader<unknown>;
  if (typeof field === 'boolean') return new Reader((sent) => toBoolean(sent) ?? undefined, field);
  if (typeof field === 'number') return new Reader((sent) => toNumber(sent) ?? undefined, field);
  if (typeof field === 'string') return new Reader(toText, field);
  if (Array.isArray(field)) return new Reader(toList, field);
  if (typeof field === 'object')
    return new Reader((sent) => (typeof sent === 'object' ? sent : null) ?? undefined, field);
  return new Reader((sent) => sent ?? undefined, field === needed ? undefined : field);
}

/** A list with gaps arrives as a record. */
function toList(sent: unknown): readonly unknown[] | undefined {
  if (Array.isArray(sent)) return sent;
  return typeof sent === 'object' && sent ? Object.values(sent) : undefined;
}

function toText(sent: unknown): string | undefined {
  return typeof sent === 'string' || typeof sent === 'number' ? String(sent) : undefined;
}

function toNumber(sent: unknown): number | null | undefined {
  if (typeof sent !== 'string') return sent as number | null | undefined;
  return sent.trim() === '' || Number.isNaN(Number(sent)) ? null : Number(sent);
}

/** Yes may come as 1 or "true", no as 0 or "false". */
function toBoolean(sent: unknown): boolean | null | undefined {
  if (sent === 'true') return true;
  return typeof sent === 'string' || typeof sent === 'number' ? Boolean(Number(sent)) : (sent as boolean | null);
}
