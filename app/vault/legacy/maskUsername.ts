/** Enough of a user name to know it by. */
export function maskUsername(username: string): string {
  const letters = [...username];
  if (letters.length <= 3) return '*'.repeat(letters.length);
  return letters.slice(0, 2).join('') + '*'.repeat(Math.min(letters.length - 2, 8));
}
