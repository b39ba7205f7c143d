import './editor.css';
import { type ComponentType, type Ref, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { UploadedFile } from '#core/api/uploads.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { loadWithRetries } from '#core/lib/loadWithRetries.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import type { AvatarPerson } from '../people/UserAvatar.tsx';
import { PlainField, type PlainFieldHandle, type PlainFieldProps } from './PlainField.tsx';
import type { PlainStart } from './plainStart.ts';

/** Somebody who can be mentioned. */
export interface MentionCandidate extends Pick<CompanyUser, 'id' | 'name'>, Omit<AvatarPerson, 'name'> {
  /** A member of the project that the text belongs to. */
  readonly isProjectUser?: boolean;
}

export interface RichTextEditorHandle {
  /** Puts pictures into the text, at the cursor, and uploads them. */
  readonly insertFiles: (files: Iterable<File> | null | undefined) => void;
  /** Takes the focus, behind the last word. */
  readonly focus: () => void;
}

export interface RichTextEditorProps {
  readonly ref?: Ref<RichTextEditorHandle>;
  /** Markup: the text at first, and again whenever `chatStatus` changes. */
  readonly value: string | null | undefined;
  readonly chatStatus?: unknown;
  /** Called on every change; `getHTML` gives back `value` to the letter as long as the text is as it was. */
  readonly onChange?: (editor: { readonly getHTML: () => string }) => void;
  /** Offered after "@"; without anybody there are no mentions. */
  readonly mentionList?: readonly MentionCandidate[];
  /** Called when a person is picked, with the project members among those offered. */
  readonly onMentionMember?: (id: number, projectMembers: readonly MentionCandidate[]) => void;
  /** Cmd-Enter or Ctrl-Enter. */
  readonly onSubmitEnter?: () => void;
  readonly onBlur?: () => void;
  /** Adds a button for attachments to the toolbar. */
  readonly onClickAttachment?: () => void;
  readonly onImageClick?: (address: string) => void;
  /** True when the upload of pictures begins, false when it ends; uploads can overlap. */
  readonly onUploadingFiles?: (isUploading: boolean) => void;
  readonly onFilesEmbedded?: (files: readonly UploadedFile[]) => void;
  /** Takes the focus, behind the last word, once it is there. */
  readonly isFocused?: boolean;
  /** Of the frame. */
  readonly className?: string;
  readonly placeholder?: string;
  /** What a `FormField` says of it. */
  readonly 'aria-invalid'?: boolean;
  readonly 'aria-describedby'?: string | undefined;
}

let LoadedEditor: ComponentType<RichTextEditorProps & { readonly plainStart?: PlainStart | undefined }> | undefined;

/** For a view that shows an editor later, but soon. */
export async function loadEditor(): Promise<void> {
  const part = await loadOnDemand(() => import('./LoadedEditor.tsx'));
  LoadedEditor = part.default;
}

/** The one editor for formatted text. Its code is loaded when the first one is shown; until then a plain field stands below the text. */
export function RichTextEditor({ placeholder = 'Write something ...', ...others }: RichTextEditorProps) {
  const props = { placeholder, ...others };
  return (
    <ErrorBoundary label="editor" fallback={() => <PlainField {...props} hasFailed />}>
      <EditorOnceLoaded {...props} />
    </ErrorBoundary>
  );
}

/** In milliseconds, until somebody who is in the middle of something may be done. */
const PAUSE = 50;

function EditorOnceLoaded(props: PlainFieldProps) {
  const field = useRef<PlainFieldHandle>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const [broken, setBroken] = useState<{ readonly error: unknown }>();
  const [wasLoaded] = useState(LoadedEditor !== undefined);
  const [plainStart, setPlainStart] = useState<PlainStart>();
  const isReplaced = wasLoaded || plainStart !== undefined;
  useEffect(() => {
    if (isReplaced) return;
    const left = new AbortController();
    const { signal } = left;
    const replace = () => {
      if (signal.aborted) return;
      const start = field.current?.leave();
      if (!start) return void setTimeout(replace, PAUSE);
      flushSync(() => setPlainStart(start)); // at once, or the next letter would find no field
    };
    loadWithRetries(loadEditor, { signal, onFailure: () => setHasFailed(true) }).then(
      replace,
      (error: unknown) => signal.aborted || setBroken({ error }),
    );
    return () => left.abort();
  }, [isReplaced]);
  if (broken) throw broken.error;
  if (isReplaced && LoadedEditor) return <LoadedEditor {...props} plainStart={plainStart} />;
  return <PlainField {...props} handle={field} hasFailed={hasFailed} />;
}
