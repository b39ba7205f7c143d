/** Characters that nobody sees, but an agent reads: every letter has a double among them. */
const UNSEEN = /[\u{E0000}-\u{E0FFF}]/gu;

export function dropUnseen(text: string): string {
  return text.replace(UNSEEN, '');
}
