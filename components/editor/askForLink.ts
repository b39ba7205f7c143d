import type { Editor } from '@tiptap/core';
import { typedAddress } from '#core/lib/linkAddress.ts';
import { askForText } from '#ui/dialogs/askForText.tsx';

/** Asks where the link at the cursor, or the selected text, should lead; an empty answer takes the link away. */
export async function askForLink(editor: Editor): Promise<void> {
  const typed = await askForText({
    title: 'Link',
    label: 'URL',
    value: editor.getAttributes('link').href,
    save: async (text) => {
      if (text.trim() && !typedAddress(text)) return { errors: { text: 'Only web and mail addresses can be linked.' } };
    },
  });
  if (typed === undefined || editor.isDestroyed) return;
  const chain = editor.chain().focus().extendMarkRange('link');
  const href = typedAddress(typed);
  if (!href) chain.unsetLink().run();
  else if (editor.state.selection.empty && !editor.isActive('link')) {
    // There is no text that could lead there, so the address becomes one.
    chain.insertContent({ type: 'text', text: typed.trim(), marks: [{ type: 'link', attrs: { href } }] }).run();
  } else chain.setLink({ href }).run();
}
