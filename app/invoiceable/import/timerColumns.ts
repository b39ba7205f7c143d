import {
  autoMatchColumns,
  type ColumnMapping,
  normalizeColumnName,
  SKIP_COLUMN,
} from '#components/imports/mapper/columnMapping.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { SourceColumn } from '#core/records/import.ts';

/** What a file of worked time may say of each entry, and how its columns are called elsewhere, the clearest name first. */
const FIELDS = {
  user: {
    label: 'User / Employee',
    names: ['name', 'user', 'employee', 'worker', 'team member', 'staff', 'person', 'assigned to', 'assignee'],
  },
  date: { label: 'Date', names: ['date', 'day', 'report date', 'report_at', 'work date', 'entry date'] },
  project: { label: 'Project', names: ['project', 'project name'] },
  task: { label: 'Task', names: ['task', 'task name', 'activity', 'work item'] },
  notes: {
    label: 'Notes',
    names: ['notes', 'description', 'details', 'comment', 'comments', 'memo', 'work description'],
  },
  hours: {
    label: 'Hours / Duration',
    names: ['hours', 'duration', 'time', 'hrs', 'total hours', 'time spent', 'worked'],
  },
  start_time: { label: 'Start Time', names: ['start time', 'start', 'begin', 'time in', 'clock in'] },
  end_time: { label: 'End Time', names: ['end time', 'end', 'finish', 'time out', 'clock out'] },
  client_rate: { label: 'Client Rate', names: ['client rate', 'bill rate', 'invoice rate'] },
  user_rate: { label: 'User Rate', names: ['user rate', 'pay rate', 'cost rate', 'rate', 'hourly rate'] },
  client_amount: { label: 'Client Amount', names: ['client amount', 'bill amount', 'invoice amount', 'billed'] },
  user_amount: {
    label: 'User Amount',
    names: ['user amount', 'pay amount', 'cost amount', 'amount', 'total', 'cost', 'earnings'],
  },
  is_billable: { label: 'Billable', names: ['billable', 'chargeable'] },
} as const satisfies Readonly<Record<string, { readonly label: string; readonly names: readonly string[] }>>;

export type TimerField = keyof typeof FIELDS;

export const TIMER_FIELDS = Object.keys(FIELDS) as readonly TimerField[];

export const TIMER_FIELD_LABELS = Object.fromEntries(
  TIMER_FIELDS.map((field) => [field, FIELDS[field].label]),
) as Readonly<Record<TimerField, string>>;

const MONEY: Readonly<Record<string, MoneyKind | undefined>> = {
  client_rate: 'clientRate',
  client_amount: 'clientRate',
  user_rate: 'workerRate',
  user_amount: 'workerRate',
} satisfies { readonly [Field in TimerField]?: MoneyKind };

const SYNONYMS: ColumnMapping = Object.fromEntries(
  TIMER_FIELDS.flatMap((field) => FIELDS[field].names.map((name) => [normalizeColumnName(name), field])),
);

interface Meaning {
  readonly field: TimerField;
  /** From 0, the clearest. */
  readonly rank: number;
}

/** Behind every name that is known: "Last updated" is similar to "Date". */
const SIMILAR = 100;

/** What a name means by itself, whatever the others have left. "Client" beside "Client Amount" is no rate. */
function meaningOf(label: string): Meaning | undefined {
  const name = normalizeColumnName(label);
  const field = autoMatchColumns([label], TIMER_FIELDS, SYNONYMS)[label] as TimerField | typeof SKIP_COLUMN;
  if (field === SKIP_COLUMN) return undefined;
  const rank = [field, ...FIELDS[field].names].findIndex((known) => normalizeColumnName(known) === name);
  if (rank >= 0) return { field, rank };
  return name.length > 2 ? { field, rank: SIMILAR } : undefined; // "No." is no note
}

/** With one of these, "Total" is no sum of hours. */
const OTHER_SUMS: readonly TimerField[] = ['hours', 'user_rate', 'client_rate'];

/** Guesses which field each column fills. Of several, the one with the clearest name gets it, or else the first. */
export function matchTimerColumns(columns: readonly SourceColumn[]): ColumnMapping {
  const meanings = columns.map(({ key, label }) => ({ key, label, ...meaningOf(label) }));
  const byField = new Map<TimerField, (typeof meanings)[number]>();
  for (const column of meanings.toSorted((one, other) => (one.rank ?? 0) - (other.rank ?? 0))) {
    if (column.field && !byField.has(column.field)) byField.set(column.field, column);
  }
  // Time cards end with the hours of the day, less the breaks. Behind a rate it is money.
  const total = byField.get('user_amount');
  const isTimeCard =
    byField.has('start_time') && byField.has('end_time') && !OTHER_SUMS.some((sum) => byField.has(sum));
  if (total && isTimeCard && normalizeColumnName(total.label) === 'total') {
    byField.delete('user_amount');
    byField.set('hours', total);
  }
  const fields = new Map([...byField].map(([field, { key }]) => [key, field]));
  return Object.fromEntries(columns.map(({ key }) => [key, fields.get(key) ?? SKIP_COLUMN]));
}

/** Whether a line of a file names columns: a title above them has no name of a day beside others. */
export function namesTimerColumns(line: readonly string[]): boolean {
  const fields = new Set(
    line.map(meaningOf).flatMap((meaning) => (meaning && meaning.rank < SIMILAR ? meaning.field : [])),
  );
  return fields.has('date') && fields.size > 1;
}

/** Whose money a column tells of: by the field that it fills, and by its name, also when nothing of it is imported. */
export function moneyInColumn(column: SourceColumn, mapping: ColumnMapping): readonly MoneyKind[] {
  return [mapping, matchTimerColumns([column])].flatMap((fields) => MONEY[fields[column.key] ?? SKIP_COLUMN] ?? []);
}
