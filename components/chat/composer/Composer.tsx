import { ArrowUp, X } from 'lucide-react';
import { useImperativeHandle, useRef, type KeyboardEvent, type Ref } from 'react';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { useChat } from '../chatContext.ts';
import type { ChatPerson, ChatRoom, ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { useMessageDraft } from './useMessageDraft.ts';

/** What the rest of the chat does with the composer. */
export interface ComposerHandle {
  readonly focus: () => void;
  /** Sets the message that is answered next, and takes the focus. */
  readonly replyTo: (message: ShownMessage) => void;
}

interface ComposerProps {
  readonly handle: Ref<ComposerHandle>;
  readonly rooms: readonly ChatRoom[];
  /** The one on show, which gets the message. */
  readonly room: ChatRoom;
  readonly placeholder?: string;
  /** Offered after "@"; everybody in the company when it is empty. */
  readonly mentionableUsers?: readonly ChatPerson[];
  /** Further people whom a message may reach. */
  readonly projectMembers?: readonly ChatPerson[];
  /** Told of every change of the text, and of its end. */
  readonly typing: { readonly startTyping: () => void; readonly stopTyping: () => void };
  readonly send: Conversation['send'];
}

/** Where messages are written. What is typed stays inside it, so that a key press draws nothing else of the chat. */
export function Composer({ handle, room, placeholder, typing, send }: ComposerProps) {
  const { resolveSender, rain } = useChat();
  const { text, replyTo, type, setReplyTo, clear } = useMessageDraft();
  const field = useRef<HTMLTextAreaElement>(null);
  const message = text.trim();
  const hint = placeholder ?? `Message ${room.name || 'chat'}...`;

  useImperativeHandle(handle, () => ({
    focus: () => field.current?.focus(),
    replyTo: (answered) => {
      setReplyTo(answered);
      field.current?.focus();
    },
  }));

  function submit() {
    if (!message) return;
    typing.stopTyping();
    rain(message.match(/\p{Extended_Pictographic}/gu) ?? []);
    void send({ text: message, replyTo }, room.roomType); // shows and keeps it from here on
    clear();
    field.current?.focus();
  }

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    submit();
  };

  return (
    <div className="flex-none px-4 pt-1 pb-2.5">
      {replyTo && (
        <div className="mb-1.5 flex items-center gap-2 text-12">
          <span className="min-w-0 flex-1 truncate">Replying to {resolveSender(replyTo).name}</span>
          <button
            type="button"
            className="tlm-btn btn-ghost btn-icon btn-sm"
            aria-label="Cancel reply"
            onClick={() => setReplyTo(undefined)}
          >
            <X className="tlm-i" />
          </button>
        </div>
      )}
      <div className="flex items-end gap-2">
        <textarea
          ref={field}
          rows={2}
          className="tlm-form-input flex-1"
          placeholder={hint}
          aria-label={hint}
          value={text}
          onChange={({ target }) => {
            type(target.value);
            typing.startTyping();
          }}
          onKeyDown={onKeyDown}
        />
        <button
          type="button"
          className="tlm-btn btn-primary btn-icon"
          aria-label="Send"
          disabled={!message}
          onClick={submit}
        >
          <ArrowUp className="tlm-i" />
        </button>
      </div>
    </div>
  );
}
