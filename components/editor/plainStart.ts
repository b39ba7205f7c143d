import { parseInertly } from '#core/lib/html.ts';

/** What was done in the plain field below a text, for the editor to go on with. */
export interface PlainStart {
  /** Of the text above: what was written below another one is over. */
  readonly chatStatus: unknown;
  /** The text above. */
  readonly html: string;
  /** What stood in the field after each pause, the newest last. */
  readonly steps: readonly string[];
  /**
   * Where the cursor is among the newest words, or what of them is marked; "end" when the focus was given to the text, and
   * nothing is written yet; none when it is elsewhere.
   */
  readonly marked?: { readonly anchor: number; readonly head: number } | 'end';
  /** Pictures that go where the cursor is. */
  readonly pictures: readonly File[];
}

/** The text as words can follow it: nothing in it is left open. Empty for one that shows nothing. */
export function closeMarkup(html: string): string {
  const body = parseInertly(html);
  const text = body.textContent;
  if (!text.trim() && !body.querySelector(':not(p, div, span, br)')) return '';
  return body.childElementCount > 0 ? body.innerHTML : writeParagraph(text);
}

/** Plain words as markup: each line is a paragraph, as where it is typed in the editor. */
export const writeLines = (words: string): string => words.split('\n').map(writeParagraph).join('');

/** To the letter as the editor writes it, for which the text would else be another one. */
function writeParagraph(words: string): string {
  const paragraph = document.createElement('p');
  paragraph.textContent = words;
  return paragraph.outerHTML.replace(/\r?\n/g, '<br>');
}
