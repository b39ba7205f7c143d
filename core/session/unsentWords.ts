import { stripHtmlTags } from '../lib/html.ts';
import { beginsWithTag } from '../lib/tags.ts';
import { describePlace } from './unsentKinds.ts';
import type { UnsentText } from './unsentTexts.ts';

/** For `data` of a text that was typed in a plain field, though its place may hold a formatted one as well. */
export const TYPED_PLAINLY = { isPlain: true };

/** What a text in `unsentTexts` says, without its markup. */
export function unsentWords(place: string, { text, data }: Pick<UnsentText, 'text' | 'data'>): string {
  const isMarkup = describePlace(place)?.isFormatted && !data?.['isPlain'] && beginsWithTag(text);
  return (isMarkup ? stripHtmlTags(text) : text).trim();
}
