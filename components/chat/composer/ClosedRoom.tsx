import { useRef, useSyncExternalStore } from 'react';
import { describePlace } from '#core/session/unsentKinds.ts';
import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { LostFiles } from './files/LostFiles.tsx';
import { pendingFiles } from './files/pendingFiles.ts';
import { PendingFileTiles } from './files/PendingFileTiles.tsx';
import { forgetDraft, useMessageDraft } from './useMessageDraft.ts';

interface ClosedRoomProps {
  readonly place: string;
  /** Another client has the room by now. */
  readonly isOthers: boolean;
}

/**
 * In place of the field where a chat has lost a room, or another client has it: the message that is begun at `place`, to be
 * used elsewhere.
 */
export function ClosedRoom({ place, isOthers }: ClosedRoomProps) {
  const { text } = useMessageDraft(place);
  const isFormatted = describePlace(place)!.isFormatted;
  const { files, isUploading } = useSyncExternalStore(pendingFiles.subscribe, () => pendingFiles.at(place));
  const words = useRef<HTMLDivElement>(null);
  const isBegun = text !== '' || files.length > 0;
  const copy = () =>
    isFormatted
      ? copyWithToast(words.current!.innerText, 'Message copied', { html: text })
      : copyWithToast(text, 'Message copied');

  return (
    <div className="flex flex-none flex-col gap-2 px-4 pt-1 pb-2.5">
      <p role="alert" className="tlm-notice is-warning">
        {isOthers ? 'This room belongs to another client now.' : 'This room is no longer part of the chat.'}
        {isBegun && " Your message wasn't sent."}
      </p>
      {isBegun && (
        <div
          ref={passFocusOn}
          role="group"
          aria-label="Unsent message"
          className="rounded-[10px] bg-surface outline -outline-offset-1 outline-line"
        >
          <PendingFileTiles
            files={files}
            isUploading={isUploading}
            onRemove={(file) => pendingFiles.remove(place, file)}
          />
          <LostFiles place={place} className="pt-1.5 pr-1.5 pl-3" />
          {text && (
            <div ref={words} dir="auto" className="tlm-scrollbar max-h-45 overflow-y-auto px-3 pt-2 wrap-anywhere">
              {isFormatted ? (
                <SafeHtml className="tlm-rich-text" html={text} />
              ) : (
                <p className="whitespace-pre-wrap">{text}</p>
              )}
            </div>
          )}
          <div className="flex gap-2 p-2">
            {text && (
              <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={copy}>
                Copy
              </button>
            )}
            <button
              type="button"
              className="tlm-btn btn-ghost btn-sm"
              onClick={() => toastUndoable('Message deleted', forgetDraft(place))}
            >
              Delete
            </button>
          </div>
        </div>
      )}
    </div>
  );
}
