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

const NOTATIONS = [
  String.raw`(?<year>\d{4})(?<mark>[-/.])(?<month>\d\d?)\k<mark>(?<day>\d\d?)`,
  String.raw`(?<day>\d\d?)\. ?(?<month>\d\d?)\. ?(?<year>\d{4}|\d\d)`,
  String.raw`${WEEKDAY}(?<day>\d\d?)(?:\.|st|nd|rd|th)?[ /-]?(?<month>\p{L}{3,})\.?,?[ /-]?(?<year>\d{4}|\d\d)`,
  String.raw`${WEEKDAY}(?<month>\p{L}{3,})\.? (?<day>\d\d?)(?:st|nd|rd|th)?,? (?<year>\d{4})`,
].map(notation);
const MONTH_FIRST = notation(String.raw`(?<month>\d\d?)(?<mark>[-/])(?<day>\d\d?)\k<mark>(?<year>\d{4}|\d\d)`);
const DAY_FIRST = notation(String.raw`(?<day>\d\d?)(?<mark>[-/])(?<month>\d\d?)\k<mark>(?<year>\d{4}|\d\d)`);

/**
 * Gives what reads the day, "YYYY-MM-DD", out of a cell of a column; none where that isn't sure. "04/03/2026" is April 3,
 * unless a cell like "31/12/2026" shows that the column has the day first. `dayOf` tells on which day an instant falls that
 * is written like the server's; without it, the viewer's clock does.
 */
export function dayReader(
  column: readonly string[],
  dayOf: (instant: string) => string | undefined = (instant) => readInstant(instant)?.format('YYYY-MM-DD'),
): (cell: string) => string | undefined {
  const cells = column.map(simplify);
  const hasOnly = (one: RegExp, other: RegExp) => cells.some((text) => readAs(one, text) && !readAs(other, text));
  const isDayFirst = hasOnly(DAY_FIRST, MONTH_FIRST) && !hasOnly(MONTH_FIRST, DAY_FIRST);
  const notations = [...NOTATIONS, ...(isDayFirst ? [DAY_FIRST] : [MONTH_FIRST, DAY_FIRST])];

  return (cell) => {
    const text = simplify(cell);
    const instant = toInstant(text);
    if (instant && !instant.endsWith(' 00:00:00')) return dayOf(instant);
    // Tools write a day without a time as midnight in UTC.
    const day = instant?.slice(0, 10) ?? text;
    return notations.map((form) => readAs(form, day)).find(Boolean);
  };
}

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
  return readDay(written) && written;
}
