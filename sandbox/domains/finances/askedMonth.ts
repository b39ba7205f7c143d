/*
 * Finds the one month that a question means, relative to the present month. askedMonth cuts each
 * mention of a month out of the text and collects it; what is left is then searched for words of
 * longer spans. The patterns expect lower case.
 */
import { addMonths } from '../../calendar.ts';

/**
 * Three letters a month, so the position gives the number: "oct" is at 27, and 27 / 3 + 1 is 10.
 */
const NAMES = 'janfebmaraprmayjunjulaugsepoctnovdec';
/** "May I spend more?" names no month. */
const MAY =
  '(?<=\\b(?:about|between|by|did|during|for|from|in|last|next|of|our|since|than|the|this|to|until|vs|was) )may|' +
  "(?<=^|\\b(?:and|or) )may(?! (?:i|we|you|they|it|my|our|the)\\b)|may(?=$| and | or | ['’]?\\d)";
const NAMED = new RegExp(
  '\\b(?:(last) )?' +
    `(jan(?:uary)?|feb(?:ruary)?|mar(?:ch)?|apr(?:il)?|${MAY}|june?|july?|aug(?:ust)?|sept?(?:ember)?|oct(?:ober)?|` +
    'nov(?:ember)?|dec(?:ember)?)\\b' +
    "(?: \\d\\d?(?:st|nd|rd|th)?\\b)?(?: (?:of |in )?(?:['’](\\d\\d)|(20\\d\\d)|(last|this) year)\\b)?",
  'g',
);
const COUNTS: Readonly<Record<string, number>> = { a: 1, one: 1, two: 2, three: 3, four: 4, five: 5, six: 6 };
const FROM_PRESENT: Readonly<Record<string, number>> = { this: 0, same: 0, next: 1 };

/** What is no single month. */
const LONGER =
  /\b(?:years?|yearly|annual|annually|ytd|quarters?|quarterly|q[1-4]|months|weeks?|spring|summer|autumn|winter|since|ever|20[1-4]\d)\b/;

/**
 * `search` ignores the position that a global pattern keeps, so calls do not affect one another.
 */
export const namesTime = (text: string): boolean => text.search(NAMED) >= 0 || LONGER.test(text);

/**
 * The month that a question names, "YYYY-MM"; without a year it is the last one of that name. "longer" for a quarter, a year
 * and the like.
 */
export function askedMonth(question: string, present: string): string | 'longer' | undefined {
  // A month named twice counts once; two different ones make the answer "longer".
  const months = new Set<string>();
  let rest = question;
  const take = (pattern: RegExp, read: (...groups: (string | undefined)[]) => string) => {
    // Cutting the match out keeps "october last year" from being taken for a whole year below.
    rest = rest.replace(pattern, (_, ...groups) => {
      months.add(read(...groups));
      return '';
    });
  };
  const thisYear = Number(present.slice(0, 4));
  take(NAMED, (last, name, short, year, which) => {
    const number = String(NAMES.indexOf(name!.slice(0, 3)) / 3 + 1).padStart(2, '0');
    if (short) return `20${short}-${number}`;
    if (year) return `${year}-${number}`;
    if (which) return `${which === 'last' ? thisYear - 1 : thisYear}-${number}`;
    const month = `${thisYear}-${number}`;
    // In December 2026 "december" is 2026-12, but "last december" is 2025-12.
    return month < present || (month === present && !last) ? month : addMonths(month, -12);
  });
  take(/\b(20\d\d) (0[1-9]|1[0-2])\b/g, (year, number) => `${year}-${number}`);
  take(/\b(0?[1-9]|1[0-2]) (20\d\d)\b/g, (number, year) => `${year}-${number!.padStart(2, '0')}`);
  // Has to run before the pattern for "last month", which would take part of "month before last
  // month".
  take(/\bmonth before last\b/g, () => addMonths(present, -2));
  take(/\b(\d\d?|a|one|two|three|four|five|six) months? ago\b/g, (count) =>
    addMonths(present, -(COUNTS[count!] ?? Number(count))),
  );
  // Words without an entry, such as "previous", go back one month. In December 2026 "same month
  // last year" is 2025-12.
  take(/\b(this|same|last|previous|past|next) month( last year)?\b/g, (which, lastYear) =>
    addMonths(present, (FROM_PRESENT[which!] ?? -1) - (lastYear ? 12 : 0)),
  );
  return months.size > 1 || LONGER.test(rest) ? 'longer' : [...months][0];
}
