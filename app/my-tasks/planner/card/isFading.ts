/** Whether the card of a plan entry is about to go. */
export const isFading = (entryId: string, fadingIds: ReadonlySet<string>) =>
  fadingIds.has(entryId.replace(/^commitment_/, 'c_'));
