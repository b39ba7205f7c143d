import { isHtmlText } from '#core/chat/isHtmlText.ts';
import { stripHtmlTags } from '#core/lib/html.ts';

/** Whether a text shows nothing: no word, no picture. */
export function isBlank(text: string): boolean {
  if (!isHtmlText(text)) return !text.trim();
  return !/<img\b/i.test(text) && !stripHtmlTags(text).trim();
}
