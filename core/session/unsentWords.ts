import { stripHtmlTags } from '../lib/html.ts';
import { beginsWithTag } from '../lib/tags.ts';
import { describePlace } from './unsentKinds.ts';
import type { UnsentText } from './unsentTexts.ts';

type Unsent = Pick<UnsentText, 'text' | 'data'>;

/**
 * `data` of a text that was typed in a plain field, though its place may hold a formatted one as well. It holds for this very
 * text: an earlier version in another window writes formatted ones over it, and leaves the rest.
 */
export const plainMark = (text: string) => ({ plain: text });
export const isPlain = ({ text, data }: Unsent) => data?.['plain'] === text;

/** What a text in `unsentTexts` says, without its markup. */
export function unsentWords(place: string, unsent: Unsent): string {
  const { text } = unsent;
  const isMarkup = describePlace(place)?.isFormatted && !isPlain(unsent) && beginsWithTag(text);
  return (isMarkup ? stripHtmlTags(text) : text).trim();
}
