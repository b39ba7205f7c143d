/** Invisible characters. Each letter has a double among them, so that whole sentences can be hidden which an agent reads. */
const UNSEEN = /[\u{E0000}-\u{E0FFF}]/gu;

export function dropUnseen(text: string): string {
  return text.replace(UNSEEN, '');
}
