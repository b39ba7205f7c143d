import { hoursBetween, readTimeOfDay } from './timeOfDay.ts';

const CLOCK = /^(\d+):(\d\d)(?::(\d\d))?(?: ?h)?$/;
const HOURS = String.raw`(?<hours>[\d.,]+) ?h(?:(?:ou)?rs?)?\.?`;
const MINUTES = String.raw`(?<minutes>[\d.,]+) ?m(?:in(?:ute)?s?)?\.?`;
/** "2 hours", "1h 30m", "1h30" and "90 min" */
const WITH_UNITS = [`^${HOURS}$`, `^${HOURS} ?${MINUTES}$`, `^${HOURS} ?(?<minutes>\\d\\d)$`, `^${MINUTES}$`].map(
  (notation) => new RegExp(notation),
);

/** Spreadsheets write 0.08 as "8E-02" where a column is narrow. */
const SCIENTIFIC = /^\d+(?:[.,]\d+)?e[+-]?\d\d?$/;

/** The hours that a cell gives: 0 for an empty one, NaN for what isn't clear. */
export function readHours(cell: string): number {
  const text = cell.replace(/\s+/g, ' ').trim().toLowerCase();
  if (text === '') return 0;
  const isNegative = /^[-−]/.test(text);
  const hours = readPositive(text.replace(/^[-−+] ?/, ''));
  return isNegative ? -hours : hours;
}

function readPositive(text: string): number {
  const [, whole, minutes, seconds = 0] = CLOCK.exec(text) ?? [];
  if (whole) return Number(whole) + Number(minutes) / 60 + Number(seconds) / 3600;
  const sinceMidnight = /[ap]m$/.test(text) && readTimeOfDay(text); // a spreadsheet may show a duration as a time
  if (sinceMidnight) return hoursBetween('00:00', sinceMidnight);
  const parts = WITH_UNITS.map((notation) => notation.exec(text)?.groups).find(Boolean);
  return parts ? readNumber(parts['hours'] ?? '0') + readNumber(parts['minutes'] ?? '0') / 60 : readNumber(text);
}

/** "1.5", "1,5", "1,200.00" or "1.200,00": the last mark is the decimal one. */
function readNumber(text: string): number {
  if (SCIENTIFIC.test(text)) return Number(text.replace(',', '.'));
  const mark = /[.,](?=\d*$)/.exec(text)?.[0] ?? '.';
  const [whole = '', decimals = '', ...more] = text.split(mark);
  const isNumber = /\d/.test(text) && /^(?:\d*|\d{1,3}(?:\D\d{3})+)$/.test(whole) && /^\d*$/.test(decimals);
  return isNumber && more.length === 0 ? Number(`${whole.replace(/\D/g, '')}.${decimals || 0}`) : NaN;
}
