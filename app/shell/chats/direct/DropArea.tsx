/*
 * Wraps a chat in an area that takes dropped files. A drop goes through `sendFiles`, which uploads
 * the whole lot in one call, turns each stored file into an attachment and passes it to the chat's
 * `send`. `DropArea` only counts the drops under way, so that the hint covers the chat both while
 * files hover over it and while they are being sent.
 */
import { type ReactNode, useState } from 'react';
import { toAttachment } from '#components/chat/composer/files/toAttachment.ts';
import type { Conversation } from '#components/chat/conversation/conversation.ts';
import { DropHint } from '#components/files/upload/DropHint.tsx';
import { useFileDrop } from '#components/files/upload/useFileDrop.ts';
import { uploadFiles } from '#core/services/files.ts';
import { toastError } from '#ui/toasts/toasts.ts';

interface DropAreaProps {
  readonly send: Conversation['send'];
  readonly children: ReactNode;
}

/** Sends the files that are dropped on a chat, each as a message of its own. */
export function DropArea({ send, children }: DropAreaProps) {
  // A count and not a flag, since a second drop may come while the first is still running: 0, 1,
  // 2, then 1, and the hint stays until it is 0 again.
  const [uploads, setUploads] = useState(0);
  const { isDraggedOver, dropProps } = useFileDrop((files) => {
    setUploads((count) => count + 1);
    void sendFiles(files, send).finally(() => setUploads((count) => count - 1));
  });
  return (
    <div role="presentation" className="relative flex h-full min-h-0 flex-col" {...dropProps}>
      {children}
      {(isDraggedOver || uploads > 0) && (
        <DropHint className="inset-2 z-10" text={uploads > 0 ? 'Uploading…' : undefined} />
      )}
    </div>
  );
}

async function sendFiles(files: readonly File[], send: Conversation['send']): Promise<void> {
  const answer = await uploadFiles(files);
  if (!answer.success || answer.files.length === 0) {
    const refusal = answer.success ? undefined : answer.message;
    toastError(refusal ?? "Couldn't upload that file. Try again or use the paperclip.");
    return;
  }
  // Entries belong to files by position: index 1 is the second dropped file. An entry without a
  // value gets a toast and the loop goes on; awaiting each send keeps the messages in the order of
  // the drop.
  for (const [at, sent] of answer.files.entries()) {
    const file = files[at]!;
    const attachment = sent && toAttachment(sent, file);
    if (attachment) await send({ text: attachment.name || file.name, attachments: [attachment] }, 0);
    else toastError("One file couldn't be attached — upload server returned no path.");
  }
  if (!answer.files.some(Boolean)) toastError("Couldn't attach that file.");
}
