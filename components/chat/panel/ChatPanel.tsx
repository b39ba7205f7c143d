import { type KeyboardEvent, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { readInstant } from '#core/lib/time.ts';
import type { RoomId } from '#core/records/chat.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import type { ShownMessage } from '../chatRoom.ts';
import type { ChatPanelProps } from './chatPanelProps.ts';

/** The conversation of a task, project, invoice, timer or direct chat: its rooms, their messages and what to write with. */
export function ChatPanel({
  conversation,
  tabs,
  defaultRoom = 0,
  showTabs = true,
  headerContent,
  placeholder,
}: ChatPanelProps) {
  const [chosen, setChosen] = useState<RoomId>(defaultRoom);
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const room = tabs.find(({ roomType }) => sameId(roomType, chosen)) ?? tabs[0];

  return (
    <section aria-label="Conversation" className="flex h-full min-h-0 min-w-0 flex-col bg-surface">
      {headerContent && <div className="border-b border-line">{headerContent}</div>}
      <div ref={setBox} tabIndex={-1} className="tlm-scrollbar min-h-0 flex-1 overflow-y-auto px-4 pb-2">
        {conversation.failure ? (
          <FailureNotice className="mt-3" onRetry={conversation.reload}>
            {conversation.failure.message}
          </FailureNotice>
        ) : (
          <LongList
            label="Messages"
            items={room?.messages ?? NONE}
            rowHeight={60}
            isMeasured
            gap={8}
            box={box}
            isFromEnd
          >
            {drawMessage}
          </LongList>
        )}
      </div>
      {showTabs && tabs.length > 1 && (
        <div role="tablist" className="flex gap-4 overflow-x-auto border-t border-line px-4">
          {tabs.map(({ roomType, name }) => (
            <button
              key={roomType}
              type="button"
              role="tab"
              aria-selected={roomType === room?.roomType}
              className="h-9 text-12 font-medium text-ink-2 aria-selected:text-primary-ink"
              onClick={() => setChosen(roomType)}
            >
              {name}
            </button>
          ))}
        </div>
      )}
      {room && (
        <textarea
          aria-label={`Message ${room.name}`}
          placeholder={placeholder ?? `Message ${room.name}...`}
          className="tlm-form-input mx-4 my-2 w-auto"
          onKeyDown={(event: KeyboardEvent<HTMLTextAreaElement>) => {
            const text = event.currentTarget.value.trim();
            if (event.key !== 'Enter' || event.shiftKey || isComposing(event.nativeEvent)) return;
            event.preventDefault();
            if (!text) return;
            event.currentTarget.value = '';
            void conversation.send({ text }, room.roomType);
          }}
        />
      )}
    </section>
  );
}

const NONE: readonly never[] = [];

function drawMessage({ sender_name: name, message, created_at: time, delivery }: ShownMessage) {
  return (
    <>
      <p className="flex items-center gap-1.5">
        <strong className="font-semibold">{name}</strong>
        <time className="text-11 text-ink-3">{readInstant(time)?.format('h:mm A')}</time>
        {delivery === 'not sent' && <span className="text-11 text-danger-ink">Not sent</span>}
      </p>
      <p className="wrap-anywhere whitespace-pre-wrap">{message}</p>
    </>
  );
}
