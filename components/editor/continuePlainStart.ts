import { closeHistory } from '@tiptap/pm/history';
import { TextSelection } from '@tiptap/pm/state';
import type { ExactEditor } from './ExactEditor.ts';
import type { PlainStart } from './plainStart.ts';

/**
 * Shows the text with what was written below it, and goes on there at once, since the next letter may be on its way. Undo
 * takes the words back as they came.
 */
export function continuePlainStart(editor: ExactEditor, { html, steps, marked }: PlainStart): void {
  if (marked === 'end') {
    editor.open(html);
    return editor.view.focus();
  }
  const words = steps.at(-1) ?? '';
  editor.open(html, steps.length > 0 || marked !== undefined);
  const { doc, schema } = editor.state;
  const start = doc.content.size - 2; // of the empty line below the text
  for (const step of steps) {
    const lines = step.split('\n').map((line) => schema.nodes.paragraph!.create(null, line ? schema.text(line) : null));
    const { tr } = editor.state;
    tr.replaceWith(start, tr.doc.content.size, lines);
    editor.view.dispatch(closeHistory(tr).setMeta('preventUpdate', true)); // whoever listens has the words already
  }
  const tr = closeHistory(editor.state.tr); // what is typed from now on is undone by itself
  /** A line break in the field is the end of a paragraph and the beginning of another. */
  const place = (at: number) => start + at + words.slice(0, at).split('\n').length;
  if (marked) {
    const { anchor, head } = words ? marked : { anchor: 0, head: 0 };
    tr.setSelection(TextSelection.create(tr.doc, place(anchor), place(head))).scrollIntoView();
  }
  editor.view.dispatch(tr);
  if (marked) editor.view.focus();
}
