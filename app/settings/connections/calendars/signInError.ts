const MOST_CHARACTERS = 100;

/**
 * Why somebody came back from Google without a calendar, as the address says it: "access_denied". Whoever makes a link to
 * this page can write anything there, so it stays short and plain.
 */
export function signInError(reason: string): string {
  const text = reason
    .replaceAll('_', ' ')
    .replace(/[\p{Cc}\p{Bidi_Control}\s]+/gu, ' ')
    .trim();
  const characters = [...text];
  return characters.length > MOST_CHARACTERS ? `${characters.slice(0, MOST_CHARACTERS).join('').trimEnd()}…` : text;
}
