import { stripHtmlTags } from '#core/lib/html.ts';
import { getTimerNotes } from '#core/lib/names.ts';

/** Text editors write a note in paragraphs and lists. Who types a tag means that tag: "The </div> is missing". */
const MARKUP = /^<(p|ul|ol|h\d|blockquote|pre)\b[^>]*>.*<\/\1>/is;
const LINE_ENDS = /(?:<br\s*\/?>|<\/(?:p|div|li|h\d|pre|blockquote)>)\n?/gi;

/** Whether a note comes formatted, not as somebody typed it here. */
export function isMarkup(note: string): boolean {
  return MARKUP.test(note);
}

/** What a timer's notes say. Some come from elsewhere as markup. */
export function noteText(notes: string | null): string {
  const text = getTimerNotes(notes);
  if (!isMarkup(text)) return text;
  return stripHtmlTags(text.replace(LINE_ENDS, '\n')).replaceAll('\u200b', '').trim();
}
