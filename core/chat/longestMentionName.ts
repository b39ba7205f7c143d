/** The longest of the people's names that a text begins with, as it is written there. Names end where a word ends. */
export function longestMentionName(
  text: string,
  people: readonly { readonly name?: string | null }[],
): string | undefined {
  let longest = '';
  for (const { name } of people) {
    if (!name || name.length <= longest.length) continue;
    const written = text.slice(0, name.length);
    const next = text.slice(name.length, name.length + 2);
    if (written.toLowerCase() === name.toLowerCase() && !/^[\p{L}\p{M}\p{N}_]/u.test(next)) longest = written;
  }
  return longest || undefined;
}
