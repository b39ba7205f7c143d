import { isEqualObject } from './equality.ts';

/** Where both sides have made something else of the same value. */
export interface Clash {
  /** Names of fields, and in a list the `key` of its row. */
  readonly path: readonly string[];
  readonly mine: unknown;
  readonly theirs: unknown;
}

interface Merged<Value> {
  /** With the changes of both; where they clash, with `mine`. */
  readonly merged: Value;
  /** What `merged` stands on by now: theirs, but for each clash, which the next merge finds again. */
  readonly base: Value;
  readonly clashes: readonly Clash[];
}

interface Row {
  readonly key: string;
}
type Fields = Readonly<Record<string, unknown>>;
type Sides = readonly [merged: unknown, base: unknown];

/**
 * What two people have made of the same record, for records that are saved whole. Rows of lists are known by their `key`.
 * A row that one side has removed stays if the other has changed it. Where both have sorted a list, `mine` counts.
 */
export function mergeChanges<Value extends object>(base: Value, mine: Value, theirs: Value): Merged<Value> {
  const clashes: Clash[] = [];

  function merge(before: unknown, own: unknown, other: unknown, path: readonly string[]): Sides {
    if (isEqualObject(own, before) || isEqualObject(own, other)) return [other, other];
    if (isEqualObject(other, before)) return [own, other];
    if (isRows(own) && isRows(other)) return mergeRows(isRows(before) ? before : [], own, other, path);
    if (isRecord(own) && isRecord(other)) {
      const names = [...new Set([...Object.keys(other), ...Object.keys(own)])];
      const known = isRecord(before) ? before : {};
      const fields = names.map((name) => [name, merge(known[name], own[name], other[name], [...path, name])] as const);
      const side = (at: 0 | 1) =>
        fields.flatMap(([name, sides]) => (sides[at] === undefined ? [] : [[name, sides[at]]]));
      return [Object.fromEntries(side(0)), Object.fromEntries(side(1))];
    }
    clashes.push({ path, mine: own, theirs: other });
    return [own, before];
  }

  function mergeRows(
    before: readonly Row[],
    own: readonly Row[],
    other: readonly Row[],
    path: readonly string[],
  ): Sides {
    const [inBase, inMine, inTheirs] = [before, own, other].map((rows) => new Map(rows.map((row) => [row.key, row])));
    const bases = new Map<string, unknown>();
    const merged = orderOf(before, own, other).flatMap((key) => {
      const [known, mineRow, theirRow] = [inBase!.get(key), inMine!.get(key), inTheirs!.get(key)];
      if (!mineRow || !theirRow) return isEqualObject(mineRow ?? theirRow, known) ? [] : [mineRow ?? theirRow];
      const [row, rowBase] = merge(known, mineRow, theirRow, [...path, key]);
      bases.set(key, rowBase);
      return [row];
    });
    return [merged, other.map((row) => bases.get(row.key) ?? row)];
  }

  const [merged, newBase] = merge(base, mine, theirs, []);
  return { merged: merged as Value, base: newBase as Value, clashes };
}

/** The same record with another value at the path of a clash. */
export function withValueAt<Value>(value: Value, [step, ...rest]: readonly string[], wanted: unknown): Value {
  if (step === undefined) return wanted as Value;
  if (isRows(value)) return value.map((row) => (row.key === step ? withValueAt(row, rest, wanted) : row)) as Value;
  const fields = value as Fields;
  return { ...fields, [step]: withValueAt(fields[step], rest, wanted) } as Value;
}

/** The keys of both sides, as the one has sorted them that did. What only the other has comes behind what it follows there. */
function orderOf(before: readonly Row[], own: readonly Row[], other: readonly Row[]): readonly string[] {
  const [base, mine, theirs] = [before, own, other].map((rows) => rows.map(({ key }) => key));
  const isSorted = !isEqualObject(
    mine!.filter((key) => base!.includes(key)),
    base!.filter((key) => mine!.includes(key)),
  );
  const [first, second] = isSorted ? [mine!, theirs!] : [theirs!, mine!];
  const keys = [...first];
  for (const [at, key] of second.entries()) {
    if (!keys.includes(key)) keys.splice(at === 0 ? 0 : keys.indexOf(second[at - 1]!) + 1, 0, key);
  }
  return keys;
}

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const isRows = (value: unknown): value is readonly Row[] =>
  Array.isArray(value) && value.every((row) => isRecord(row) && typeof row['key'] === 'string');
