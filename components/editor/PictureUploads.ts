/*
 * Puts pictures into the text under a local address and sends their files to the server meanwhile.
 * The map of uploads is the shared state: each step replaces an entry under the same id, and the
 * id in a picture's `alt` leads back to it. As a change in the map doesn't touch the document, an
 * empty transaction follows to have the editor look again.
 */
import type { Editor } from '@tiptap/core';
import { Fragment, Slice } from '@tiptap/pm/model';
import { getImageURL } from '#core/lib/files.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { uploadFiles } from '#core/services/files.ts';
import type { RichTextEditorProps } from './RichTextEditor.tsx';

export interface Upload {
  readonly id: string;
  readonly file: File;
  readonly isRunning: boolean;
  /** Where the file is stored, once it is. */
  readonly address?: string;
  /** Why the server did not take it, where it said so. */
  readonly refusal?: string | undefined;
}

type Callbacks = Pick<RichTextEditorProps, 'onUploadingFiles' | 'onFilesEmbedded'>;

/** Shows pictures in the text at once and uploads them meanwhile; a picture's `alt` names its upload. */
export class PictureUploads {
  private readonly uploads = new Map<string, Upload>();
  /**
   * A function, so that an upload that ends late calls the callbacks of that moment, not those of
   * its start.
   */
  private readonly callbacks: () => Callbacks;

  constructor(callbacks: () => Callbacks) {
    this.callbacks = callbacks;
  }

  get(id: string): Upload | undefined {
    return this.uploads.get(id);
  }

  /** Puts pictures in at the cursor. */
  embed(editor: Editor, files: readonly File[]): void {
    if (files.length === 0) return;
    // Noted before the pictures are dispatched, so that whatever draws one finds its upload by the
    // `alt`.
    const started = files.map((file) => this.note({ id: makeUuid(), file, isRunning: true }));
    const { tr, schema, selection } = editor.state;
    const pictures = started.map(({ id, file }) =>
      schema.nodes.image!.create({ src: URL.createObjectURL(file), alt: id, title: 'loading' }),
    );
    const { $to } = selection;
    // Inside a code block the pictures go right behind the block, and the selected text stays;
    // elsewhere they replace the selection.
    if ($to.parent.type.spec.code) tr.insert($to.after(), pictures); // code holds none
    else tr.replaceSelection(new Slice(Fragment.from(pictures), 0, 0));
    editor.view.dispatch(tr.scrollIntoView());
    editor.view.focus();
    void this.send(editor, started);
  }

  retry(editor: Editor, { id, file }: Upload): void {
    void this.send(editor, [this.note({ id, file, isRunning: true })]);
    refresh(editor);
  }

  private async send(editor: Editor, started: readonly Upload[]): Promise<void> {
    this.callbacks().onUploadingFiles?.(true);
    const answer = await uploadFiles(started.map(({ file }) => file));
    // Stored files are matched to the started ones by position, so any beyond their number are cut
    // off.
    const stored = answer.success ? answer.files.slice(0, started.length) : [];
    const refusal = answer.success ? undefined : answer.message;
    for (const [at, { id, file }] of started.entries()) {
      this.note({ id, file, isRunning: false, address: getImageURL(stored[at]?.file_path), refusal });
    }
    this.callbacks().onUploadingFiles?.(false);
    // `at` still counts the gaps that are dropped here: if the first of two files is missing, the
    // second keeps its own type.
    const embedded = stored.flatMap((file, at) => (file ? [{ ...file, type: started[at]!.file.type }] : []));
    if (embedded.length > 0) this.callbacks().onFilesEmbedded?.(embedded);
    refresh(editor);
  }

  private note(upload: Upload): Upload {
    this.uploads.set(upload.id, upload);
    return upload;
  }
}

/** Lets the text show how far its pictures are. */
function refresh(editor: Editor): void {
  // The editor may have been destroyed while the upload ran.
  if (!editor.isDestroyed) editor.view.dispatch(editor.state.tr);
}
