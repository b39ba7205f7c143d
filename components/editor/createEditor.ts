import { Extension, InputRule } from '@tiptap/core';
import { Highlight } from '@tiptap/extension-highlight';
import { Mention } from '@tiptap/extension-mention';
import { Subscript } from '@tiptap/extension-subscript';
import { Superscript } from '@tiptap/extension-superscript';
import { Placeholder } from '@tiptap/extensions';
import { closeHistory } from '@tiptap/pm/history';
import type { EditorView } from '@tiptap/pm/view';
import { StarterKit } from '@tiptap/starter-kit';
import { exitSuggestion, type SuggestionOptions } from '@tiptap/suggestion';
import { isLinkable } from '#core/lib/linkAddress.ts';
import { safeLink } from '#core/lib/links.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { findMembers } from '../people/findMembers.ts';
import { cleanPastedHtml } from './cleanPastedHtml.ts';
import { ExactEditor } from './ExactEditor.ts';
import { findMention } from './findMention.ts';
import { InlineImage } from './InlineImage.ts';
import { linkWrittenAddress } from './linkWrittenAddress.ts';
import { LongParagraphs } from './longParagraphs.ts';
import { mentionKey } from './mentionKey.ts';
import { pendingPictures } from './pendingPictures.ts';
import { PictureUploads } from './PictureUploads.ts';
import { readPlainText, writePlainText } from './plainText.ts';
import type { RichTextEditorProps } from './RichTextEditor.tsx';
import { TABLES } from './tables.ts';

const Blocks = StarterKit.extend({
  addExtensions() {
    return this.parent!().map((extension) => {
      // A pasted "1. May" is text: without this it would become a list, even in the middle of a line or of code.
      if (extension.name === 'orderedList') return extension.extend({ addProseMirrorPlugins: () => [] });
      if (['bold', 'italic', 'strike'].includes(extension.name)) return extension.extend({ addInputRules: closeSigns });
      return extension.name === 'link' ? extension.extend({ addAttributes: withoutClass }) : extension;
    });
  },
});

/** The signs that mark text touch it: "5 * 3 * 2" and "a == b || c == d" are meant as they are, like names in code. */
function closeSigns(this: { readonly parent: (() => InputRule[]) | null | undefined }): InputRule[] {
  const isText = ([typed, ...parts]: RegExpMatchArray) =>
    /^\s|\s$/.test(parts.at(-1)!) || /^\s?__[a-z]+__$/.test(typed);
  return this.parent!().map(
    ({ find, handler }) => new InputRule({ find, handler: (typed) => (isText(typed.match) ? null : handler(typed)) }),
  );
}

/** Our classes in the markup of a stranger could lay a link over the whole page. */
function withoutClass(this: { readonly parent: (() => object) | null | undefined }): object {
  const attributes: { class?: object } = { ...this.parent?.() };
  delete attributes.class;
  return attributes;
}

// With nothing to redo, the keys would be taken for those that undo.
const RedoKeys = Extension.create({
  name: 'redoKeys',
  addKeyboardShortcuts() {
    return { 'Shift-Mod-z': () => this.editor.commands.redo() || true };
  },
});

interface EditorSetup {
  readonly element: HTMLElement;
  /** The component's properties as they are at that moment. */
  readonly props: () => RichTextEditorProps & { readonly placeholder: string };
  readonly mentionList: ReturnType<NonNullable<SuggestionOptions['render']>>;
}

export function createEditor({ element, props, mentionList }: EditorSetup) {
  const uploads = new PictureUploads(props);
  const editor = new ExactEditor({
    element,
    injectCSS: false, // the page's policy forbids it: see editor.css
    enablePasteRules: ['link', 'horizontalRule'],
    extensions: [
      Blocks.configure({
        bulletList: { keepMarks: true },
        orderedList: { keepMarks: true },
        link: { defaultProtocol: 'https', openOnClick: false, isAllowedUri: isLinkable },
        trailingNode: false, // would change a text that was only looked at
      }),
      RedoKeys,
      Subscript,
      Superscript,
      Highlight.extend({ addInputRules: closeSigns }).configure({ multicolor: true }),
      ...TABLES,
      InlineImage,
      pendingPictures(uploads),
      LongParagraphs,
      Placeholder.configure({ placeholder: () => props().placeholder }),
      Mention.extend({
        addAttributes() {
          const { id, label } = this.parent!() as Record<string, object>;
          return { id, label };
        },
      }).configure({
        HTMLAttributes: { class: 'mention' },
        deleteTriggerWithBackspace: true,
        suggestion: {
          pluginKey: mentionKey,
          render: () => mentionList,
          findSuggestionMatch: findMention,
          allowSpaces: true, // or a space would open again what Escape closed
          shouldShow: ({ query }) => {
            const people = props().mentionList ?? [];
            const isNoName = query.includes(' ') && findMembers(people, query, undefined).length === 0;
            return people.length > 0 && !isNoName;
          },
        },
      }),
    ],
    editorProps: {
      attributes() {
        const { placeholder, 'aria-invalid': isInvalid = false, 'aria-describedby': note } = props();
        return {
          class: 'tlm-rich-text',
          'aria-label': placeholder,
          'aria-multiline': 'true',
          'aria-invalid': String(isInvalid),
          ...(note && { 'aria-describedby': note }),
        };
      },
      transformPastedHTML: cleanPastedHtml,
      clipboardTextParser: readPlainText,
      clipboardTextSerializer: writePlainText,
      handleTextInput: (view, _from, _to, text) => {
        if (!/^[\p{L}\p{N}]/u.test(text) || !isBehindUnderscore(view)) return false;
        editor.commands.undoInputRule();
        view.dispatch(view.state.tr.insertText(text));
        return true;
      },
      handleKeyDown: (view, event) => {
        if (event.key === ' ' || event.key === 'Enter') linkWrittenAddress(view);
        if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey)) return false;
        const { onSubmitEnter } = props();
        if (onSubmitEnter && !isComposing(event)) {
          onSubmitEnter();
          view.focus();
        }
        return true;
      },
      handlePaste: (view, { clipboardData }, { content }) => {
        view.dispatch(closeHistory(view.state.tr)); // undo takes back what is pasted, not the sentence before it as well
        // Word processors add a picture of the text that is copied: the text is what was meant.
        const hasWords = clipboardData?.getData('text/html') && content.textBetween(0, content.size).trim();
        const pictures = hasWords ? [] : picturesOf(clipboardData);
        uploads.embed(editor, pictures);
        return pictures.length > 0;
      },
      handleDrop: (view, event) => {
        const pictures = view.dragging ? [] : picturesOf(event.dataTransfer); // dragged: a picture of this text is moved
        if (pictures.length === 0) return false;
        const place = view.posAtCoords({ left: event.clientX, top: event.clientY });
        if (place) editor.commands.setTextSelection(place.pos);
        uploads.embed(editor, pictures);
        return true;
      },
      handleDOMEvents: {
        click: (view, event) => open(view, event, props().onImageClick),
        // Escape ends a suggestion; otherwise it is for the dialog around the editor, which would not get it.
        keydown: (view, event) => event.key === 'Escape' && !mentionKey.getState(view.state)?.active,
      },
    },
    onUpdate: ({ transaction }) => {
      if (transaction.getMeta('paste')) placeCaretAnew(editor.view);
      props().onChange?.(editor);
    },
    onBlur: () => {
      if (document.activeElement !== editor.view.dom) exitSuggestion(editor.view, mentionKey); // not only another window
      props().onBlur?.();
    },
  });
  return { editor, uploads };
}

/** Whether "_" has just put text in italics or bold. A letter there shows that it is part of a name: "_id and user_id". */
const isBehindUnderscore = ({ state }: EditorView) =>
  state.plugins.some((plugin) => plugin.spec.isInputRules && plugin.getState(state)?.text === '_');

/** Else Chromium writes the next letter above a table that was pasted into an empty text. */
function placeCaretAnew({ dom }: EditorView): void {
  const caret = getSelection();
  if (caret?.isCollapsed && dom.contains(caret.anchorNode)) caret.collapse(caret.anchorNode, caret.anchorOffset);
}

function picturesOf(data: DataTransfer | null): File[] {
  return [...(data?.files ?? [])].filter(({ type }) => type.startsWith('image/'));
}

/** A click on a picture or a link. */
function open(view: EditorView, event: MouseEvent, onImageClick: RichTextEditorProps['onImageClick']): boolean {
  const target = event.target as Element;
  const picture = target instanceof HTMLImageElement && target.getAttribute('src');
  if (picture && onImageClick) {
    event.stopPropagation();
    event.preventDefault();
    onImageClick(picture);
    return true;
  }
  const link = safeLink(target.closest('a')?.getAttribute('href'));
  if (!link || !view.state.selection.empty) return false; // text of the link was marked
  event.preventDefault();
  window.open(link, '_blank', 'noopener,noreferrer');
  return true;
}
