/*
 * Lets long texts wrap by way of widgets alone: the plugin state holds a set of them, computed
 * from the whole document at the start and after each change to it, and the decorations prop hands
 * that set to the view.
 */
import { Extension } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { Decoration, DecorationSet } from '@tiptap/pm/view';
import { breakableParts } from '#core/lib/breakableParts.ts';

const key = new PluginKey<DecorationSet>('longParagraphs');

/** Shows long texts with places where a line may end, which are no part of them. */
export const LongParagraphs = Extension.create({
  name: 'longParagraphs',
  addProseMirrorPlugins: () => [
    new Plugin<DecorationSet>({
      key,
      state: {
        init: (_, { doc }) => placeBreaks(doc!),
        // A mere move of the cursor keeps the old set, whose positions still hold.
        apply: (tr, breaks) => (tr.docChanged ? placeBreaks(tr.doc) : breaks),
      },
      props: { decorations: (state) => key.getState(state) },
    }),
  ],
});

function placeBreaks(doc: Node): DecorationSet {
  const breaks: Decoration[] = [];
  doc.descendants(({ text = '' }, position) => {
    let end = position;
    // The last part gets no break, as the text ends there: parts of 5, 4 and 3 characters from
    // position 10 give breaks at 15 and 19.
    for (const part of breakableParts(text).slice(0, -1)) {
      end += part.length;
      breaks.push(Decoration.widget(end, () => document.createElement('wbr'), { key: 'break', ignoreSelection: true }));
    }
  });
  return DecorationSet.create(doc, breaks);
}
