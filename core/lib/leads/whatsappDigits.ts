import { zoneFromPhone } from './zoneFromPhone.ts';

/** Fewer digits are no number that WhatsApp knows. */
const SHORTEST_NUMBER = 8;

/** Those that share the calling code 1, as `countryName` writes them. */
const WITH_CODE_1 = new Set(
  `us, usa, united states, united states of america, america, us virgin islands, puerto rico, guam, american samoa,
  northern mariana islands, ca, canada, anguilla, antigua, antigua and barbuda, bahamas, barbados, bermuda,
  british virgin islands, cayman islands, dominica, dominican republic, grenada, jamaica, montserrat, saint kitts and nevis,
  saint lucia, saint vincent and the grenadines, sint maarten, trinidad, trinidad and tobago, turks and caicos islands`.split(
    /,\s+/,
  ),
);

/** "U.S.A.", "The Bahamas", "St. Lucia" and the like in one way. */
const countryName = (typed: string) =>
  typed
    .toLowerCase()
    .replaceAll('.', '')
    .replaceAll('&', ' and ')
    .replace(/^the /, '')
    .replace(/^st /, 'saint ')
    .replace(/\s+/g, ' ');

/** "(628) 555-0134", which nobody writes so elsewhere. */
const WRITTEN_AS_WITH_CODE_1 = /^\(?[2-9]\d\d\)?[\s.-]*[2-9]\d\d[\s.-]+\d{4}$/;

/** "x12", "ext. 12", behind a number. */
const EXTENSION = /(?<=\d)[\s(]*(?:x|ext(?:ension|n)?)[\s.:]*\d.*$/i;

/** The digits of a number as WhatsApp reads them, without the zeros of "0047" and "+44 (0)20"; empty for too few. */
export function whatsappDigits(phone: string | null | undefined, country?: string | null): string {
  const written = phoneIn(phone).replace(EXTENSION, '').replace(/^00/, '+');
  const typed = written.includes('+') ? written.replace('(0)', '') : written;
  const digits = typed.replace(/\D/g, '');
  if (digits.length < SHORTEST_NUMBER) return '';
  const mayLackCode = digits.length === 10 && !typed.includes('+') && !/^[01]/.test(digits);
  return mayLackCode && isUnderCode1(typed, country?.trim()) ? `1${digits}` : digits;
}

/** By the company's country; where nobody has entered that, by the number. */
const isUnderCode1 = (typed: string, country: string | undefined) =>
  country
    ? WITH_CODE_1.has(countryName(country))
    : zoneFromPhone(typed) !== undefined || WRITTEN_AS_WITH_CODE_1.test(typed);

/**
 * Anybody can send a lead. Behind these marks its number would add something to the link, such as a second number; with
 * a star it is a command, such as to forward all calls.
 */
export const phoneIn = (phone: string | null | undefined): string =>
  inLatinDigits(phone ?? '')
    .split(/[?&#%*,;،、\p{Cc}]/u, 1)[0]!
    .trim();

/** A number as it would be typed in English: links know no "٠٥٠", "۰۵۰" and "０５０". */
export const inLatinDigits = (phone: string): string =>
  phone.normalize('NFKC').replace(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) % 16));
