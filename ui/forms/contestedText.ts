/** What to say at a field that somebody else has changed as well since the form was opened. */
export const contestedText = (theirs: string): string =>
  `Somebody has ${theirs ? `changed this to “${theirs}”` : 'emptied this'} meanwhile. Save again to keep yours.`;
