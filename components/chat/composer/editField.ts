import type { TextEdit } from './textEdit.ts';

/** Changes the text of a field as typing would: its handlers hear of it, and the browser takes it back in one step. */
export function editField(field: HTMLTextAreaElement, { start, end, inserted, caret }: TextEdit): void {
  field.focus({ preventScroll: true });
  field.setSelectionRange(start, end);
  if (inserted) document.execCommand('insertText', false, inserted);
  else if (start < end) document.execCommand('delete');
  field.setSelectionRange(caret, caret);
}
