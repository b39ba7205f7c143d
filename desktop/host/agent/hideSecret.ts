/**
 * Takes a secret out of a text that comes in pieces. What ends a piece and may begin the secret is held back until the
 * next one tells.
 */
export function hideSecret(secret: string): (piece: string) => string {
  let held = '';
  return (piece) => {
    const text = (held + piece).replaceAll(secret, '***');
    let end = Math.max(0, text.length - secret.length + 1);
    while (!secret.startsWith(text.slice(end))) end++;
    held = text.slice(end);
    return text.slice(0, end);
  };
}
