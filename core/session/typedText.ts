import { isSameText } from '../lib/isSameText.ts';
import { holdText } from './textLocks.ts';
import { unsentTexts } from './unsentTexts.ts';

/**
 * What is typed over a text that the server has, by its place in `unsentTexts`: there it outlives the view, the page and
 * the program, until the server has it.
 */
export const typedText = {
  read: (place: string) => unsentTexts.now().get(place),

  /** To be called at every key press; `stored` is what the record says. */
  type(place: string, text: string, stored: string): void {
    const { from, sent } = typedText.read(place) ?? { from: stored };
    // While another text is on its way, the first one has to follow it.
    if (sent === undefined && (text === from || text === stored)) return unsentTexts.remove(place);
    unsentTexts.keep(place, { text, from });
    holdText(place);
  },

  /** Notes a text that is on its way: the server may have it even when no answer comes. */
  noteSent(place: string, sent: string | undefined): void {
    if (typedText.read(place)) unsentTexts.keep(place, { sent });
  },

  /** The server has `text`, and says `stored` now. What was typed since then stays. `sent` is how the text went out. */
  settle(place: string, text: string, stored: string, sent = text): void {
    unsentTexts.remove(place, text);
    const rest = typedText.read(place);
    if (!rest) return;
    if (rest.text === stored) unsentTexts.remove(place);
    else unsentTexts.keep(place, { from: stored, ...(rest.sent === sent && { sent: undefined }) });
  },

  /** The person gives up what they typed. */
  forget: (place: string) => unsentTexts.remove(place),

  /** Whether somebody else has changed the text on which the person's own stands. */
  isOverrun(place: string, stored: string): boolean {
    const typed = typedText.read(place);
    if (!typed) return false;
    return ![typed.from, typed.sent, typed.text].some((own) => isSameText(own, stored));
  },

  /** The person has seen the text of somebody else, and goes on with their own, or with `text`. */
  typeOver(place: string, stored: string, text?: string): void {
    if (text === stored) unsentTexts.remove(place);
    else if (typedText.read(place)) unsentTexts.keep(place, { from: stored, ...(text !== undefined && { text }) });
  },
};
