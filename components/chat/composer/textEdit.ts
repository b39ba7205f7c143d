/** Where the caret is, or from where to where text is selected. */
export interface Selection {
  readonly start: number;
  readonly end: number;
}

/** What comes in place of a part of a text, and where the caret stands afterwards. */
export interface TextEdit extends Selection {
  readonly inserted: string;
  readonly caret: number;
}

export function insert({ start, end }: Selection, inserted: string): TextEdit {
  return { start, end, inserted, caret: start + inserted.length };
}

export function applyEdit(text: string, { start, end, inserted }: TextEdit): string {
  return text.slice(0, start) + inserted + text.slice(end);
}
