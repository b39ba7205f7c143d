/** The longest of the people's names that a text begins with, as it is written there. Names end where a word ends. */
export function longestMentionName(
  text: string,
  people: readonly { readonly name?: string | null }[],
): string | undefined {
  const lower = text.toLowerCase();
  let longest = '';
  for (const { name } of people) {
    if (!name || name.length <= longest.length || !lower.startsWith(name.toLowerCase())) continue;
    if (!/^[\p{L}\p{M}\p{N}_]/u.test(text.slice(name.length))) longest = text.slice(0, name.length);
  }
  return longest || undefined;
}
