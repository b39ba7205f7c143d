import { Editor, getHTMLFromFragment } from '@tiptap/core';
import { DOMParser, Fragment, type Node } from '@tiptap/pm/model';
import { EditorState, Selection } from '@tiptap/pm/state';
import { parseInertly } from '#core/lib/html.ts';
import { settleLineBreaks } from './settleLineBreaks.ts';
import { spreadTables } from './spreadTables.ts';

/** Gives back the markup that it was given, to the letter, as long as the text is as it was. */
export class ExactEditor extends Editor {
  private opened = { html: '', doc: this.state.doc };

  /** Shows another text. What was done to the one before can't be undone in this one. */
  open(html: string): void {
    const body = parseInertly(html);
    spreadTables(body);
    settleLineBreaks(body);
    // All white space counts, unless line breaks show that it only makes the markup easier to read.
    const isSource = body.childElementCount > 0 && html.replace(/<pre.*?<\/pre>/gis, '').includes('\n');
    const doc = DOMParser.fromSchema(this.schema).parse(body, { preserveWhitespace: !isSource });
    this.opened = { html, doc };
    const { plugins } = this.state;
    this.view.updateState(EditorState.create({ doc, selection: Selection.atEnd(doc), plugins }));
    this.view.dispatch(this.state.tr); // for those who follow the editor by its transactions
  }

  override getHTML(): string {
    const { doc } = this.state;
    return doc.eq(this.opened.doc) ? this.opened.html : doc.children.map(toHtml).join('');
  }
}

/** Of the blocks of a text; a key press changes one of them, and the others are the same objects as before. */
const written = new WeakMap<Node, string>();

function toHtml(block: Node): string {
  const known = written.get(block);
  if (known !== undefined) return known;
  const html = getHTMLFromFragment(Fragment.from(block), block.type.schema);
  written.set(block, html);
  return html;
}
