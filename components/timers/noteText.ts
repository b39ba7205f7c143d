import { stripHtmlTags } from '#core/lib/html.ts';
import { getTimerNotes } from '#core/lib/names.ts';

/** A tag that text editors write; "List<String>" has none. */
const MARKUP =
  /<br\s*\/?>|<\/(?:p|div|span|li|ul|ol|h\d|a|b|i|u|em|strong|pre|code|blockquote)>|&(?:#\d+|nbsp|amp|lt|gt|quot);/i;
const LINE_ENDS = /(?:<br\s*\/?>|<\/(?:p|div|li|h\d|pre|blockquote)>)\n?/gi;

/** What a timer's notes say. Some come from elsewhere as markup. */
export function noteText(notes: string | null): string {
  const text = getTimerNotes(notes);
  if (!MARKUP.test(text)) return text;
  return stripHtmlTags(text.replace(LINE_ENDS, '\n')).replaceAll('\u200b', '').trim();
}
