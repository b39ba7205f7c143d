import type { EditorView } from '@tiptap/pm/view';
import { typedAddress } from '#core/lib/linkAddress.ts';

const ADDRESS = /(?<![^\s("'])((?:https?:\/\/|www\.)[^\s()]*[^\s().,;:!?"'])[.,;:!?"')]+$/;

/** Links the address before the cursor when a full stop or the like follows it, which the link extension leaves alone. */
export function linkWrittenAddress({ state, dispatch }: EditorView): void {
  const { doc, schema, selection, storedMarks, tr } = state;
  const { parent, parentOffset, pos } = selection.$from;
  const { link, code } = schema.marks;
  const [written = '', address = ''] = ADDRESS.exec(parent.textBetween(0, parentOffset, undefined, ' ')) ?? [];
  const href = typedAddress(address);
  if (!href || !parent.type.allowsMarkType(link!)) return;
  const start = pos - written.length;
  const end = start + address.length;
  if (doc.rangeHasMark(start, end, link!) || doc.rangeHasMark(start, end, code!)) return;
  dispatch(tr.addMark(start, end, link!.create({ href })).setStoredMarks(storedMarks));
}
