import { type Clash, mergeChanges } from '#core/lib/mergeChanges.ts';
import type { CadenceStep } from '#core/records/lead.ts';
import type { EditedStep } from '#core/services/sequences.ts';
import { sortSteps } from './sortSteps.ts';

/** A step as it stands in the editor; its missing texts are empty. */
export interface StepRow extends EditedStep {
  /** Stays when the server gives the step its id. */
  readonly key: string;
}

export interface SentSteps {
  readonly steps: readonly StepRow[];
  /** False while nobody knows whether the server has them. */
  readonly isStored: boolean;
}

interface Sides {
  /** What both have begun with, as it stands in the editor. */
  readonly base: readonly StepRow[];
  readonly mine: readonly StepRow[];
  /** What the server has by now. */
  readonly theirs: readonly CadenceStep[];
  /** What was sent of mine since `base`. */
  readonly sent?: SentSteps | undefined;
}

interface MergedSteps extends Pick<Sides, 'base'> {
  readonly steps: readonly StepRow[];
  readonly clashes: readonly Clash[];
}

export const toRow = (step: CadenceStep, key = String(step.id)): StepRow => ({
  ...step,
  subject: step.subject ?? '',
  body: step.body ?? '',
  voicemail_body: step.voicemail_body ?? '',
  key,
});

/** The steps with the changes of both sides. New ones take over the ids under which the server has them. */
export function mergeSteps({ base, mine, theirs, sent }: Sides): MergedSteps {
  const known = [...mine, ...base, ...(sent?.steps ?? [])];
  const added = sent ? findAdded(known, theirs, sent) : undefined;
  const rows = theirs.map((step) => toRow(step, known.find(({ id }) => id === step.id)?.key ?? added?.get(step.id)));
  const withIds = (list: readonly StepRow[]) =>
    list.map((row): StepRow => {
      const id = rows.find(({ key }) => key === row.key)?.id;
      return id === undefined ? row : { ...row, id };
    });
  const begun = sent ? withSent(withIds(base), withIds(sent.steps), rows, sent.isStored) : withIds(base);
  const found = mergeChanges({ steps: begun }, { steps: withIds(mine) }, { steps: asEdited(rows, begun) });
  return { steps: found.merged.steps, base: found.base.steps, clashes: found.clashes };
}

/** The keys of new steps that the server has by now, by the ids that it gave them. */
function findAdded(known: readonly StepRow[], theirs: readonly CadenceStep[], sent: SentSteps) {
  const keys = new Map<number, string>();
  const unknown = theirs.filter((step) => !known.some(({ id }) => id === step.id));
  const hasId = new Set(known.flatMap(({ id, key }) => (id === undefined ? [] : [key])));
  const take = (isIt: (row: StepRow, step: CadenceStep) => boolean) => {
    for (const row of sortSteps(sent.steps).filter(({ key }) => !hasId.has(key))) {
      const at = unknown.findIndex((step) => isIt(row, step));
      if (at < 0) continue;
      keys.set(unknown.splice(at, 1)[0]!.id, row.key);
      hasId.add(row.key);
    }
  };
  take((row, step) => contentOf(row) === contentOf(toRow(step)));
  if (sent.isStored) take(() => true); // the server may write a text in its own way
  return keys;
}

const contentOf = (step: StepRow) =>
  JSON.stringify([
    step.day_offset,
    step.time_of_day,
    step.channel,
    step.label,
    step.subject,
    step.body,
    step.voicemail_body,
  ]);

/** What both have begun with, or what the server has taken of `sent` since then. */
function withSent(
  base: readonly StepRow[],
  sent: readonly StepRow[],
  theirs: readonly StepRow[],
  isStored: boolean,
): readonly StepRow[] {
  if (isStored) return sent;
  const at = (rows: readonly StepRow[], { key }: StepRow) => rows.find((row) => row.key === key);
  const isTaken = (row: StepRow) => contentOf(row) === contentOf(at(theirs, row) ?? row);
  const added = sent.filter((row) => !at(base, row) && at(theirs, row));
  const left = base.filter((row) => at(sent, row) ?? at(theirs, row)); // else it was removed here, and is gone there
  return [...left.map((row) => (at(sent, row) && isTaken(at(sent, row)!) ? at(sent, row)! : row)), ...added];
}

/** The server sorts the steps by day. Unless somebody else has moved one, they stay as they stand in the editor. */
function asEdited(theirs: readonly StepRow[], base: readonly StepRow[]): readonly StepRow[] {
  const common = base.flatMap((row) => theirs.find(({ key }) => key === row.key) ?? []);
  const sorted = theirs.filter((row) => common.includes(row));
  if (!sortSteps(common).every((row, at) => row === sorted[at])) return theirs;
  const rows = [...common];
  for (const [at, row] of theirs.entries()) {
    if (!common.includes(row)) rows.splice(at === 0 ? 0 : rows.indexOf(theirs[at - 1]!) + 1, 0, row);
  }
  return rows;
}
