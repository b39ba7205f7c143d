/** What a browser draws on the letter before it, also with signs in between that nobody sees. */
const MARK = String.raw`[\p{M}\p{Cf}\p{Emoji_Modifier}\u0e33\u0eb3]`;
const BEYOND_30 = new RegExp(`(?<=${MARK}{30})${MARK}{1,1000}`, 'gu'); // in parts: millions at once would be an error
/** Signs that take two places end in one that has no meaning of its own. */
const MARK_OR_END = new RegExp(String.raw`${MARK}|\p{Cs}`, 'u');

/**
 * The value as it came, but for marks beyond 30 in a row in any of its texts (the limit of UAX #15): no language needs more
 * than a few on a letter, and a browser takes minutes to draw thousands.
 */
export function withoutPiles<Value>(value: Value): Value {
  if (!hasPile(value)) return value;
  if (typeof value === 'string') return value.replace(BEYOND_30, '') as typeof value;
  if (Array.isArray(value)) return value.map(withoutPiles) as typeof value;
  return Object.fromEntries(Object.entries(value as object).map(([name, each]) => [name, withoutPiles(each)])) as Value;
}

/** Runs for all that the server sends, so it has to be quick. */
function hasPile(value: unknown): boolean {
  if (typeof value === 'string') return mayHavePile(value) && value.search(BEYOND_30) >= 0;
  if (typeof value !== 'object' || value === null) return false;
  return Object.values(value).some(hasPile);
}

/** Looks back from every 31st place, and so skips most letters: to search all takes more than a second for long lists in Hindi. */
function mayHavePile(text: string): boolean {
  const isPart = (at: number) =>
    text.charCodeAt(at) > 0xac && MARK_OR_END.test(String.fromCodePoint(text.codePointAt(at)!));
  for (let end = 30; end < text.length;) {
    let at = end;
    while (at >= end - 30 && isPart(at)) at--;
    if (at < end - 30) return true;
    end = at + 31;
  }
  return false;
}
