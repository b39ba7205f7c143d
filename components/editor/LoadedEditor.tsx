import type { SuggestionProps } from '@tiptap/suggestion';
import { useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { containsFiles } from '#core/lib/files.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { continuePlainStart } from './continuePlainStart.ts';
import { createEditor } from './createEditor.ts';
import { MentionList, type MentionListHandle } from './MentionList.tsx';
import type { PlainStart } from './plainStart.ts';
import type { RichTextEditorProps } from './RichTextEditor.tsx';
import { RichTextToolbar } from './RichTextToolbar.tsx';

type CreatedEditor = ReturnType<typeof createEditor>;

interface LoadedEditorProps extends RichTextEditorProps {
  /** What was done before it was there. */
  readonly plainStart?: PlainStart | undefined;
}

/** What `RichTextEditor` loads. */
export default function LoadedEditor({ plainStart, placeholder = '', ...props }: LoadedEditorProps) {
  const { ref, value, chatStatus, mentionList = [], isFocused = false, className = '' } = props;
  const { 'aria-invalid': isInvalid, 'aria-describedby': note } = props;
  const frame = useRef<HTMLDivElement>(null);
  const text = useRef<HTMLDivElement>(null);
  const mentionKeys = useRef<MentionListHandle>(null);
  const [suggestion, setSuggestion] = useState<SuggestionProps>();
  const [{ editor, uploads }, setCreated] = useState<Partial<CreatedEditor>>({});
  const latest = useEffectEvent(() => ({
    ...props,
    placeholder,
    onBlur: () => frame.current && props.onBlur?.(), // not when all this goes away, maybe to cancel what was typed
  }));

  const created = useRef<CreatedEditor>(undefined);
  const ending = useRef<number>(undefined);
  useLayoutEffect(() => {
    created.current ??= createEditor({
      element: text.current!,
      props: () => latest(),
      // "Before" comes once for each change; the names without it again when candidates were fetched.
      mentionList: {
        onBeforeStart: setSuggestion,
        onBeforeUpdate: setSuggestion,
        onExit: () => setSuggestion(undefined),
        onKeyDown: ({ event }) => mentionKeys.current?.onKeyDown(event) ?? false,
      },
    });
    setCreated(created.current);
  }, []);
  // Effects can end and begin anew, as when React hides the page while a part of it loads: what was typed must stay.
  useEffect(() => {
    clearTimeout(ending.current);
    return () => void (ending.current = window.setTimeout(() => created.current!.editor.destroy()));
  }, []);

  const opened = useRef<readonly unknown[]>([]);
  const open = useEffectEvent((...occasion: readonly unknown[]) => {
    if (occasion.every((part, at) => Object.is(part, opened.current[at]))) return;
    const [before] = opened.current;
    opened.current = occasion;
    if (!editor) return;
    if (before || !plainStart) return editor.open(value ?? '');
    const isOutdated = !Object.is(plainStart.chatStatus, chatStatus);
    const start = isOutdated ? { ...plainStart, html: value ?? '', steps: [], pictures: [] } : plainStart;
    continuePlainStart(editor, start);
    if (start.pictures.length > 0) {
      const focused = document.activeElement;
      uploads!.embed(editor, start.pictures);
      if (!start.marked && focused instanceof HTMLElement) focused.focus(); // somebody writes elsewhere by now
    }
  });
  useLayoutEffect(() => open(editor, chatStatus), [editor, chatStatus]);
  const hadFocus = useRef(plainStart !== undefined); // the plain field took it, and it may have gone on since
  useLayoutEffect(() => {
    if (!isFocused) hadFocus.current = false;
    else if (!hadFocus.current) editor?.commands.focus('end');
  }, [editor, isFocused]);
  // It reads them anew then.
  useLayoutEffect(() => editor?.view.dispatch(editor.state.tr), [editor, placeholder, isInvalid, note]);
  useLayoutEffect(() => keepDrags(frame.current!), []);
  useImperativeHandle(
    ref,
    () => ({
      insertFiles: (files) => editor && uploads?.embed(editor, [...(files ?? [])]),
      focus: () => editor?.commands.focus('end'),
    }),
    [editor, uploads],
  );

  const chooseImages = useSteadyCallback((files: readonly File[]) => editor && uploads?.embed(editor, files));
  const clickAttachment = useSteadyCallback(() => props.onClickAttachment?.());
  return (
    <div ref={frame} className={`tlm-editor ${className}`}>
      {editor && (
        <RichTextToolbar
          editor={editor}
          onChooseImages={chooseImages}
          onClickAttachment={props.onClickAttachment && clickAttachment}
        />
      )}
      <div ref={text} className="tlm-editor-text" />
      {editor && suggestion && (
        <MentionList
          ref={mentionKeys}
          editor={editor}
          suggestion={suggestion}
          people={mentionList}
          onMentionMember={props.onMentionMember}
        />
      )}
    </div>
  );
}

/** What is dragged over the editor is no business of the drop zones around it, nor may the browser open a dropped file. */
function keepDrags(frame: HTMLElement): () => void {
  const keep = (event: DragEvent) => {
    event.stopPropagation();
    if (containsFiles(event)) event.preventDefault();
  };
  const names = ['dragenter', 'dragover', 'drop'] as const;
  for (const name of names) frame.addEventListener(name, keep);
  return () => {
    for (const name of names) frame.removeEventListener(name, keep);
  };
}
