/*
 * Turns the table of a file into rows of worked time and matches their users and projects.
 * `cellsOf` first gathers the cells by field and drops blank rows. The order of day and month, and
 * whether the file speaks of billing, are judged from all rows before a single one is read. Within
 * a row the work is read before the rates, because an amount is divided by its hours. Doubts are
 * gathered in `unclear`, and tasks stay unmatched here.
 */
import type { ColumnMapping } from '#components/imports/mapper/columnMapping.ts';
import type { ReviewRow } from '#components/imports/review/reviewRows.ts';
import { type DateStart, hasMixedDates } from '#core/lib/dayReader.ts';
import { readAmount, roundToCents } from '#core/lib/money.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { ImportRow } from '../importRow.ts';
import type { TimerField } from '../timerColumns.ts';
import { nameFinder } from './matchNames.ts';
import { readBillable } from './readBillable.ts';
import { readHours } from './readHours.ts';
import { hoursBetween, readTimeOfDay } from './timeOfDay.ts';
import type { TimerTable } from './timerTable.ts';
import { openDates, workDayReader } from './workDays.ts';

/** A row with its number in the file. */
export type ReadRow = Pick<ReviewRow<ImportRow>, 'id' | 'read'>;

interface Company {
  readonly users: readonly CompanyUser[];
  readonly projects: readonly Project[];
}

type Cells = Readonly<Partial<Record<TimerField, string>>>;

/** Reads the rows of a file, and whom and which project they name. `dateStart` counts where the dates leave it open. */
export function readImportRows(
  table: TimerTable,
  mapping: ColumnMapping,
  { users, projects }: Company,
  dateStart: DateStart,
): readonly ReadRow[] {
  const rows = cellsOf(table, mapping);
  const days = rows.flatMap(({ cells }) => cells.date ?? []);
  const readDay = workDayReader(days, dateStart);
  // Open dates are in doubt only when the file mixes both orders.
  const unclearDays = hasMixedDates(days) ? openDates(days) : new Set<string>();
  // Where no row fills the billable column, its absence is no doubt and all work counts as
  // billable.
  const saysBillable = rows.some(({ cells }) => cells.is_billable);
  // Made once for the file, since a finder remembers the names it has looked up.
  const findUser = nameFinder(users, ({ name }) => [name]);
  const findProject = nameFinder(projects, ({ name, acronym }) => [name, acronym]);

  return rows.map(({ id, cells }) => {
    const user = findUser(cells.user);
    const project = findProject(cells.project);
    const work = readWork(cells);
    const client = readRate('client', cells.client_rate, cells.client_amount, work.hours);
    const own = readRate('user', cells.user_rate, cells.user_amount, work.hours);
    const isBillable = readBillable(cells.is_billable);
    const read: ImportRow = {
      rawDate: cells.date ?? null,
      parsedDate: readDay(cells.date ?? '') ?? null,
      rawUser: cells.user ?? null,
      matchedUser: user.item,
      userConfidence: user.confidence,
      rawProject: cells.project ?? null,
      matchedProject: project.item,
      projectConfidence: project.confidence,
      rawTask: cells.task ?? null,
      matchedTask: null,
      taskConfidence: 0,
      hours: work.hours,
      notes: cells.notes ?? '',
      clientRate: client.rate,
      userRate: own.rate,
      isBillable: isBillable ?? true,
      parsedStart: work.start,
      parsedEnd: work.end,
      rawStartTime: cells.start_time ?? null,
      unclear: [
        ...(unclearDays.has(cells.date ?? '') ? ['Day or month first?'] : []),
        ...work.unclear,
        ...client.unclear,
        ...own.unclear,
        ...(saysBillable && isBillable === undefined ? ['Billable or not?'] : []),
      ],
      isWantedAgain: false,
    };
    return { id, read };
  });
}

/** The rows that say anything, by field. */
function cellsOf({ columns, rows, firstRow }: TimerTable, mapping: ColumnMapping) {
  const used = columns.flatMap(({ key, label }, at) => {
    const field = mapping[key] as TimerField | '';
    // Marks a column of hours whose heading speaks of minutes, such as "Duration (min)". Columns
    // without a field are dropped, but `at` still points to their place in the whole row.
    return field ? { at, field, isMinutes: field === 'hours' && /\bmin(?:ute[ns]?|s)?\b/i.test(label) } : [];
  });
  return rows.flatMap((row, at) => {
    const cells: Partial<Record<TimerField, string>> = {};
    // If two columns have the same field, the last filled cell wins; an empty one doesn't
    // overwrite an earlier one.
    for (const { at, field, isMinutes } of used) {
      const text = row[at]?.trim();
      // Only a bare number gets the unit, so that "90" becomes "90 min" and then 1.5 hours. "1:30"
      // stays as it is.
      if (text) cells[field] = isMinutes && /^[\d.,]+$/.test(text) ? `${text} min` : text;
    }
    // `at` counts the blank rows too, so the id remains the number in the file.
    return Object.keys(cells).length > 0 ? { id: at + firstRow, cells: cells as Cells } : [];
  });
}

function readWork({ hours: hoursCell = '', start_time: startCell, end_time: endCell }: Cells) {
  const [start, end] = [readTimeOfDay(startCell ?? ''), readTimeOfDay(endCell ?? '')];
  const written = readHours(hoursCell);
  // `||` and not `??`, because both 0 from an empty cell and NaN from an unclear one must fall
  // back on the times. Without both times the result is 0, so `hours` is never NaN.
  const hours = written || (start && end ? hoursBetween(start, end) : 0);
  // An unreadable start is noted even beside written hours, an unreadable end only where the hours
  // cell gave none.
  const unclear = [
    // Without any hours the row says so itself.
    ...(Number.isNaN(written) && hours > 0 ? ['Unclear hours'] : []),
    ...(hours > 24 ? ['More than 24 hours'] : []),
    ...(startCell && !start ? ['Unclear start time'] : []),
    ...(endCell && !end && !written ? ['Unclear end time'] : []),
  ];
  return { hours, start: start ?? null, end: end ?? null, unclear };
}

/** Dollars an hour: as written, else what the amount comes to. */
function readRate(whose: 'client' | 'user', rateCell = '', amountCell = '', hours: number) {
  const rate = readDollars(rateCell);
  // Read only where no rate stands, so "n/a" beside a rate of 50 raises no doubt.
  const amount = rate === undefined ? readDollars(amountCell) : undefined;
  // An unclear rate gives null even if the amount could be read, so that no other rate takes its
  // place unnoticed.
  if (isUnclear(rate)) return { rate: null, unclear: [`Unclear ${whose} rate`] };
  if (isUnclear(amount)) return { rate: null, unclear: [`Unclear ${whose} amount`] };
  // An amount of 150 over 2 hours gives 75. An amount of 0, or one without hours, gives null.
  return { rate: rate ?? (amount && hours > 0 ? roundToCents(amount / hours) : null), unclear: [] };
}

/**
 * Written as a negation so that NaN counts as unclear along with numbers below 0. Undefined stands
 * for no number given and is no doubt.
 */
const isUnclear = (dollars: number | undefined) => dollars !== undefined && !(dollars >= 0);

/** "1.200" is a thousand times as much in half of the world. */
const readDollars = (cell: string) => (/^\D*\d{1,3}\.\d{3}$/.test(cell) ? NaN : readAmount(cell));
