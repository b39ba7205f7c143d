import { Clock } from 'lucide-react';
import { useMemo } from 'react';
import type { RoomId } from '#core/records/chat.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ChatRoom } from '../../chat/chatRoom.ts';
import { useWrittenRooms } from '../../chat/composer/useWrittenRooms.ts';
import { ChatPanelView } from '../../chat/panel/ChatPanelView.tsx';
import { withClosedRooms } from '../../chat/rooms/withClosedRooms.ts';
import { useLanguageSettings } from '../../chat/useLanguageSettings.ts';
import type { NewTaskForm } from './newTaskForm.ts';
import { inRooms } from './newTaskRooms.ts';
import { useQueuedMessages } from './useQueuedMessages.ts';

interface NewTaskMessagesProps {
  readonly form: NewTaskForm;
  readonly change: (changes: Partial<NewTaskForm>) => void;
  readonly rooms: readonly ChatRoom[];
  /** The one to show; first that of the team. */
  readonly asked: RoomId | undefined;
}

/** Nobody can have read what nobody has got. */
const UNREAD = { receipts: undefined, isLoading: false, lastSeenId: undefined, markAsSeen() {} };

/** What is to be said in the chat of a task that is still being written. */
export function NewTaskMessages({ form, change, rooms, asked }: NewTaskMessagesProps) {
  const me = useSelect('userData', (data) => data?.companyUser);
  const languages = useLanguageSettings();
  const queued = useMemo(() => inRooms(form.messages, rooms), [form.messages, rooms]);
  const conversation = useQueuedMessages(queued, (messages) => change({ messages }), me);
  const { messages } = conversation;
  const written = useWrittenRooms('task', form.id);
  const tabs = useMemo(() => {
    const open = rooms.map((room) => ({ ...room, messages: messages.get(String(room.roomType)) ?? [] }));
    return withClosedRooms(open, messages, written); // the project may have changed since
  }, [rooms, messages, written]);
  const mentionable = useMemo(() => [...new Set(tabs.flatMap(({ users }) => users))], [tabs]);

  return (
    <>
      <p className="flex h-11 flex-none items-center gap-2 border-b border-line px-4 text-12 text-ink-3">
        <Clock className="tlm-i tlm-i-14" />
        Messages will be sent when task is created
      </p>
      <div className="min-h-0 flex-1">
        <ChatPanelView
          entityType="task"
          entityId={form.id}
          conversation={conversation}
          tabs={tabs}
          defaultRoom={asked ?? rooms[0]!.roomType}
          showTabs={tabs.length > 1}
          mentionableUsers={mentionable}
          placeholder="Write a message to assignees..."
          autoFocusInput={false}
          receipts={UNREAD}
          languages={languages}
        />
      </div>
    </>
  );
}
