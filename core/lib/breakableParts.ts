/** Shorter ones are laid out at once. */
const LONG = 10_000;
/** Ends behind a blank if one is near, else with a whole letter. */
const PART = /[^]{1000}(?:[^]{0,1000}?\s+|[^]\p{M}*)|[^]+/gu;

/**
 * A long text in pieces, to be drawn with `<wbr>` between them: for a paragraph in Thai or Hindi, browsers take the square of
 * the length between two such places, which is minutes for a million letters.
 */
export function breakableParts(text: string): readonly string[] {
  return text.length > LONG ? text.match(PART)! : [text];
}
