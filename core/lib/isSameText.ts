import { parseInertly } from './html.ts';
import { isSameDescription } from './sameDescription.ts';

/**
 * Whether two texts say the same, formatted or not, however a server writes their line ends and markup. One that is missing
 * says nothing. Not for every key press: markup that differs is parsed.
 */
export function isSameText(one: string | undefined, other: string): boolean {
  if (one === undefined || one === other) return one === other;
  return isSameDescription(one, other) || isSameDescription(normalise(one), normalise(other));
}

function normalise(text: string): string {
  const lines = text.replace(/\r\n?/g, '\n').trim();
  if (!lines.startsWith('<')) return lines;
  return parseInertly(lines.replace(/>[^\S\n]*\n\s*</g, '><')).innerHTML;
}
