import { Extension, type Editor } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { Decoration, DecorationSet } from '@tiptap/pm/view';
import type { PictureUploads } from './PictureUploads.ts';

interface PendingPicture {
  /** Of its upload. */
  readonly id: string;
  readonly position: number;
}

/**
 * Pictures that are not stored yet: "loading" in the markup, by which those who save the text know them. A stored one
 * gets its address; one that failed says so, and can be tried again or removed.
 */
export function pendingPictures(uploads: PictureUploads): Extension {
  const key = new PluginKey<readonly PendingPicture[]>('pendingPictures');
  return Extension.create({
    name: 'pendingPictures',
    addProseMirrorPlugins() {
      const { editor } = this;
      const plugin = new Plugin<readonly PendingPicture[]>({
        key,
        state: {
          init: (_, { doc }) => findPending(doc!),
          apply: (tr, pending) => (tr.docChanged ? findPending(tr.doc) : pending),
        },
        // Wherever the picture stands by now, also when an undo or a draft brings it back.
        appendTransaction(_transactions, _before, state) {
          const tr = state.tr.setMeta('addToHistory', false);
          for (const { id, position } of key.getState(state)!) {
            const address = uploads.get(id)?.address;
            if (address) tr.setNodeAttribute(position, 'src', address).setNodeAttribute(position, 'title', 'loaded');
          }
          return tr.docChanged ? tr : null;
        },
        props: {
          decorations(state) {
            const failed = key.getState(state)!.filter(({ id }) => !uploads.get(id)?.isRunning);
            return DecorationSet.create(
              state.doc,
              failed.map(({ id, position }) =>
                Decoration.widget(position + 1, (_, place) => drawFailure(editor, uploads, id, place), {
                  key: `failed ${id}`,
                  side: -1,
                  stopEvent: () => true,
                  ignoreSelection: true,
                }),
              ),
            );
          },
        },
      });
      return [plugin];
    },
  });
}

function findPending(doc: Node): readonly PendingPicture[] {
  const pending: PendingPicture[] = [];
  doc.descendants(({ type, attrs }, position) => {
    const isPending = type.name === 'image' && (attrs.title === 'loading' || attrs.src?.startsWith('blob:'));
    if (isPending) pending.push({ id: attrs.alt, position });
  });
  return pending;
}

/** Stands behind the picture. One that came with the text can only be removed: its file is not at hand. */
function drawFailure(editor: Editor, uploads: PictureUploads, id: string, place: () => number | undefined) {
  const note = document.createElement('span');
  note.className = 'tlm-editor-failure';
  const word = document.createElement('span');
  word.role = 'alert';
  const upload = uploads.get(id);
  word.textContent = upload?.refusal ? `Not uploaded. ${upload.refusal}` : 'Not uploaded';
  note.append(word);
  const addButton = (name: string, press: () => void) => {
    const button = document.createElement('button');
    button.type = 'button';
    button.className = 'tlm-btn btn-secondary btn-sm';
    button.textContent = name;
    button.addEventListener('click', () => {
      press();
      editor.view.focus();
    });
    note.append(button);
  };
  if (upload) addButton('Try again', () => uploads.retry(editor, upload));
  addButton('Remove', () => {
    const end = place();
    if (end !== undefined) editor.view.dispatch(editor.state.tr.delete(end - 1, end));
  });
  return note;
}
