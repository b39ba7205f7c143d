import { Upload } from 'lucide-react';
import { type DragEvent, type ReactNode, useState } from 'react';
import { toAttachment } from '#components/chat/composer/toAttachment.ts';
import type { Conversation } from '#components/chat/conversation/conversation.ts';
import { uploadFiles } from '#core/services/files.ts';
import { toastError } from '#ui/toasts/toasts.ts';

interface DropAreaProps {
  readonly send: Conversation['send'];
  readonly children: ReactNode;
}

/** Sends the files that are dropped on a chat, each as a message of its own. */
export function DropArea({ send, children }: DropAreaProps) {
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const [uploads, setUploads] = useState(0);

  const onDrag = (event: DragEvent) => {
    const isTaken = event.defaultPrevented; // what is dropped on the composer waits there
    if (!event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    setIsDraggedOver(event.type !== 'drop' && !isTaken);
    const files = [...event.dataTransfer.files];
    if (event.type !== 'drop' || isTaken || files.length === 0) return;
    setUploads((count) => count + 1);
    void sendFiles(files, send).finally(() => setUploads((count) => count - 1));
  };
  const text = uploads > 0 ? 'Uploading…' : isDraggedOver ? 'Drop files here' : undefined;

  return (
    <div
      role="presentation"
      className="relative flex h-full min-h-0 flex-col"
      onDragEnter={onDrag}
      onDragOver={onDrag}
      onDrop={onDrag}
      onDragLeave={({ currentTarget, relatedTarget }) =>
        !currentTarget.contains(relatedTarget as Node | null) && setIsDraggedOver(false)
      }
    >
      {children}
      {text && (
        // Hears nothing, or a drag over it would count as one that leaves the chat.
        <div
          role="status"
          className="pointer-events-none absolute inset-2 z-10 flex flex-col items-center justify-center gap-2 rounded-[10px] border-2 border-dashed border-primary-ink bg-primary-tint font-medium text-primary-ink"
        >
          <Upload className="tlm-i tlm-i-20" />
          {text}
        </div>
      )}
    </div>
  );
}

async function sendFiles(files: readonly File[], send: Conversation['send']): Promise<void> {
  const answer = await uploadFiles(files);
  if (!answer.success || answer.files.length === 0) {
    toastError("Couldn't upload that file. Try again or use the paperclip.");
    return;
  }
  for (const [at, sent] of answer.files.entries()) {
    const file = files[at]!;
    const attachment = sent && toAttachment(sent, file);
    if (attachment) await send({ text: attachment.name || file.name, attachments: [attachment] }, 0);
    else toastError("One file couldn't be attached — upload server returned no path.");
  }
  if (!answer.files.some(Boolean)) toastError("Couldn't attach that file.");
}
