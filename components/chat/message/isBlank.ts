import { stripHtmlTags } from '#core/lib/html.ts';
import { isHtmlText } from '../text/isHtmlText.ts';

/** Whether a text shows nothing: no word, no picture. */
export function isBlank(text: string): boolean {
  if (!isHtmlText(text)) return !text.trim();
  return !/<img\b/i.test(text) && !stripHtmlTags(text).trim();
}
