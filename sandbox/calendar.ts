/** Milliseconds. */
const DAY = 86_400_000;

/** A day so many days after another, both "YYYY-MM-DD". */
export const addDays = (day: string, count: number): string =>
  new Date(Date.parse(day.slice(0, 10)) + count * DAY).toISOString().slice(0, 10);

/** Whole days from one day to another, both "YYYY-MM-DD". */
export const daysBetween = (from: string, to: string): number =>
  (Date.parse(to.slice(0, 10)) - Date.parse(from.slice(0, 10))) / DAY;

/** A month so many months after another, both "YYYY-MM". */
export function addMonths(month: string, count: number): string {
  const [year, number] = month.split('-').map(Number) as [number, number];
  return new Date(Date.UTC(year, number - 1 + count, 1)).toISOString().slice(0, 7);
}

/** The last day of a month: "YYYY-MM-DD" for "YYYY-MM". */
export const lastDayOf = (month: string): string => addDays(`${addMonths(month, 1)}-01`, -1);
