import { getTimerNotes } from '#core/lib/names.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { isMarkup } from './noteText.ts';

/** A timer's note in a table: formatted when it comes as markup, else with every sign as it was typed. */
export function FormattedNote({ note }: { readonly note: string | null }) {
  const text = getTimerNotes(note);
  const look = 'tlm-rich-text text-12 whitespace-pre-line';
  return isMarkup(text) ? <SafeHtml html={text} className={look} /> : <div className={look}>{text}</div>;
}
