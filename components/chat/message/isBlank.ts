import { stripHtmlTags } from '#core/lib/html.ts';
import { beginsWithTag } from '#core/lib/tags.ts';

/** Whether what somebody has written shows nothing: no word, no picture. */
export function isBlank(text: string): boolean {
  if (!beginsWithTag(text)) return !text.trim();
  return !/<img\b/i.test(text) && !stripHtmlTags(text).trim();
}
