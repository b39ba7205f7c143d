import { Editor } from '@tiptap/core';
import { Fragment } from '@tiptap/pm/model';
import { EditorState, Selection } from '@tiptap/pm/state';
import { readMarkup, writeMarkup } from './blockMarkup.ts';
import { closeMarkup } from './plainStart.ts';

/** Gives back the markup that it was given, to the letter, as long as the text is as it was. */
export class ExactEditor extends Editor {
  private opened = { html: '', doc: this.state.doc };

  /**
   * Shows another text. What was done to the one before can't be undone in this one. `hasLineBelow`: an empty line follows,
   * which counts as part of the text once something is changed.
   */
  open(html: string, hasLineBelow = false): void {
    let doc = readMarkup(html, this.schema);
    if (hasLineBelow) {
      const line = this.schema.nodes.paragraph!.create();
      doc = doc.copy(Fragment.from(closeMarkup(html) ? [...doc.children, line] : line));
    }
    this.opened = { html, doc };
    const { plugins } = this.state;
    this.view.updateState(EditorState.create({ doc, selection: Selection.atEnd(doc), plugins }));
    this.view.dispatch(this.state.tr); // for those who follow the editor by its transactions
  }

  override getHTML(): string {
    const { doc } = this.state;
    return doc.eq(this.opened.doc) ? this.opened.html : writeMarkup(doc);
  }
}
