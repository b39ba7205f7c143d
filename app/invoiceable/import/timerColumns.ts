import {
  autoMatchColumns,
  type ColumnMapping,
  normalizeColumnName,
  SKIP_COLUMN,
} from '#components/imports/mapper/columnMapping.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { SourceColumn } from '#core/records/import.ts';

/** What a file of worked time may say of each entry, and how its columns are called elsewhere. */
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

/**
 * Guesses which field each column fills: the one that its name means by itself, whatever the others have left. "Client"
 * beside "Client Amount" is no rate.
 */
export function matchTimerColumns(columns: readonly SourceColumn[]): ColumnMapping {
  const taken = new Set<string>([SKIP_COLUMN]);
  return Object.fromEntries(
    columns.map((column) => {
      const field = autoMatchColumns([column], TIMER_FIELDS, SYNONYMS)[column.key]!;
      const isFree = !taken.has(field);
      taken.add(field);
      return [column.key, isFree ? field : SKIP_COLUMN];
    }),
  );
}

/** Whose money a column tells of: by the field that it fills, and by its name, also when nothing of it is imported. */
export function moneyInColumn(column: SourceColumn, mapping: ColumnMapping): readonly MoneyKind[] {
  return [mapping, matchTimerColumns([column])].flatMap((fields) => MONEY[fields[column.key] ?? SKIP_COLUMN] ?? []);
}
