import { readDay, readInstant } from './time.ts';

/** In English and German. Three letters of a name are enough. */
const MONTHS = [
  ['january', 'januar', 'jänner'],
  ['february', 'februar', 'feber'],
  ['march', 'märz', 'maerz', 'mrz'],
  ['april'],
  ['may', 'mai'],
  ['june', 'juni'],
  ['july', 'juli'],
  ['august'],
  ['september'],
  ['october', 'oktober'],
  ['november'],
  ['december', 'dezember'],
];

/** "Wed, " or "Mittwoch, " */
const WEEKDAY = String.raw`(?:(?:\p{L}{2,3}\.?|\p{L}+(?:day|tag|woch)),? )?`;
/** " 14:30", "t09:00:00.000+02:00" or " 2:30 pm (gmt+1)" */
const TIME = String.raw`(?:,?[ t]\d?\d:\d\d(?::\d\d(?:[.,]\d+)?)?(?: ?[ap]m| uhr)?(?: ?(?:gmt|utc)?(?:[+-]\d\d:?\d\d)?)(?: ?\(.+\))?)?`;
const notation = (day: string) => new RegExp(`^${day}${TIME}$`, 'u');

/** Of our calendar. Others write 1447 or 2569. */
const YEAR = String.raw`(?<year>(?:19|20)\d\d)`;
const SHORT_YEAR = String.raw`(?<year>(?:19|20)\d\d|\d\d)`;

const NOTATIONS = [
  String.raw`${YEAR}(?<mark>[-/.])(?<month>\d\d?)\k<mark>(?<day>\d\d?)`,
  String.raw`(?<day>\d\d?)\. ?(?<month>\d\d?)\. ?${SHORT_YEAR}`,
  String.raw`${WEEKDAY}(?<day>\d\d?)(?:\.|st|nd|rd|th)?[ /-]?(?<month>\p{L}{3,})\.?,?[ /-]?${SHORT_YEAR}`,
  String.raw`${WEEKDAY}(?<month>\p{L}{3,})\.? (?<day>\d\d?)(?:st|nd|rd|th)?,? ${YEAR}`,
].map(notation);

/** "26-04-03" */
const YEAR_FIRST = notation(String.raw`(?<year>\d\d)(?<mark>[-/])(?<month>\d\d?)\k<mark>(?<day>\d\d?)`);
const ORDER_BY_START = {
  month: notation(String.raw`(?<month>\d\d?)(?<mark>[-/])(?<day>\d\d?)\k<mark>${SHORT_YEAR}`),
  day: notation(String.raw`(?<day>\d\d?)(?<mark>[-/])(?<month>\d\d?)\k<mark>${SHORT_YEAR}`),
};
const ORDERS = [ORDER_BY_START.month, ORDER_BY_START.day, YEAR_FIRST];

/** What comes first in "04/03/2026". */
export type DateStart = keyof typeof ORDER_BY_START;

/**
 * Gives what reads the day, "YYYY-MM-DD", out of a cell of a column; none where that isn't sure. "04/03/2026" may be in March
 * or April: it is read when the other cells of its column, like "12/31/2026", leave one of them. `dayOf` tells on which day an
 * instant falls that is written like the server's; without it, the viewer's clock does. `start` counts for cells that the
 * column leaves open.
 */
export function dayReader(
  column: readonly string[],
  dayOf: (instant: string) => string | undefined = (instant) => readInstant(instant)?.format('YYYY-MM-DD'),
  start?: DateStart,
): (cell: string) => string | undefined {
  const dates = openlyWritten(column);
  const orders = ordersOf(dates);
  const assumed = start ? assumedOrder(orders, dates, start) : [];

  return (cell) => {
    const text = simplify(cell);
    const instant = toInstant(text);
    if (instant && !instant.endsWith(' 00:00:00')) return dayOf(instant);
    // Tools write a day without a time as midnight in UTC.
    const day = instant?.slice(0, 10) ?? text;
    const [sure] = readAll(NOTATIONS, day);
    const [found, other] = new Set(readAll(orders, day));
    return sure ?? readAll(assumed, day)[0] ?? (other ? undefined : found);
  };
}

/** Whether some dates of a column can only have their month first, and others only their day. */
export function hasMixedDates(column: readonly string[]): boolean {
  const dates = openlyWritten(column);
  return !ORDERS.some((order) => dates.every((text) => readAs(order, text)));
}

/** The dates of a column that may have one order or another. */
const openlyWritten = (column: readonly string[]) =>
  column.map(simplify).filter((text) => readAll(ORDERS, text).length > 0);

/** Where the one that is asked for doesn't fit, the days of "24/03/25" and "25/03/25" are hardly a year apart. */
function assumedOrder(orders: readonly RegExp[], dates: readonly string[], start: DateStart): readonly RegExp[] {
  if (orders.includes(ORDER_BY_START[start])) return [ORDER_BY_START[start]];
  const spans = orders.map((order) => yearsOver(order, dates));
  const closest = orders.filter((_, at) => spans[at] === Math.min(...spans));
  return closest.length === 1 ? closest : [];
}

/** In which orders the dates with slashes or dashes of a column may be written. */
function ordersOf(dates: readonly string[]): readonly RegExp[] {
  const fitting = ORDERS.filter((order) => dates.every((text) => readAs(order, text)));
  // "31/12/26" may be of 2031, but hardly beside "03/04/26": tasks aren't due over decades.
  const likely = fitting.includes(YEAR_FIRST) ? fitting.filter((order) => yearsOver(order, dates) <= 10) : fitting;
  return likely.length > 0 ? likely : ORDERS;
}

function yearsOver(order: RegExp, dates: readonly string[]): number {
  const years = dates.map((text) => Number(readAs(order, text)!.slice(0, 4))).toSorted((a, b) => a - b);
  return years.length > 0 ? years.at(-1)! - years[0]! : 0;
}

const readAll = (forms: readonly RegExp[], text: string) => forms.flatMap((form) => readAs(form, text) ?? []);

const simplify = (cell: string) => cell.normalize('NFC').replace(/\s+/g, ' ').trim().toLowerCase();

/** "2026-04-03T10:00:00.000z" or milliseconds, as the server writes it. */
function toInstant(text: string): string | undefined {
  if (/^\d{12,13}$/.test(text)) return new Date(Number(text)).toISOString().slice(0, 19).replace('T', ' ');
  const [, day, time, seconds = ':00'] =
    /^(\d{4}-\d\d-\d\d)[t ](\d\d:\d\d)(:\d\d)?(?:\.\d+)?(?:z| utc|\+00:?00)$/.exec(text) ?? [];
  return day && `${day} ${time}${seconds}`;
}

function readAs(form: RegExp, text: string): string | undefined {
  const { day, month, year } = form.exec(text)?.groups ?? {};
  if (!day || !month || !year) return undefined;
  const named = MONTHS.findIndex((names) => names.some((name) => name.startsWith(month)));
  const number = named < 0 ? month : String(named + 1);
  const century = year.length === 4 ? '' : Number(year) < 69 ? '20' : '19';
  const written = `${century}${year}-${number.padStart(2, '0')}-${day.padStart(2, '0')}`;
  return readDay(written) ? written : undefined;
}
