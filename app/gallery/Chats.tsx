/*
 * Puts chat panels side by side in the states they can be in: several rooms, very long histories,
 * empty, loading and failed. Each Chat runs its own sample conversation, turns the rooms of that
 * conversation into tabs and keeps its own pinned rooms, while all share one store.
 */
import { useMemo, useState } from 'react';
import type { ChatRoom } from '#components/chat/chatRoom.ts';
import type { ChatPanelProps } from '#components/chat/panel/chatPanelProps.ts';
import { ChatPanelView } from '#components/chat/panel/ChatPanelView.tsx';
import type { RoomId } from '#core/records/chat.ts';
import { people } from '#testing/samples/agency.ts';
import { longTalk, taskTalk } from './chats/sampleMessages.ts';
import { useSampleConversation } from './chats/useSampleConversation.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Built once on load and shared by both long panels, so that theme changes don't build 10,000
 * messages again.
 */
const LONG = longTalk(10_000);

export default function Chats({ isDark }: SectionProps) {
  return (
    <SampleStore isDark={isDark}>
      <div className="grid gap-5 md:grid-cols-2">
        <Chat
          label="Several rooms"
          stored={{ 1: taskTalk, 2: taskTalk.slice(0, 2), 999999: taskTalk.slice(4, 6) }}
          names={['Northlight', 'Kestrel Outdoor', 'AI']}
          lastSeenId="t9"
          news={{ unreadCount: 120, typingUsers: [{ userId: 1004, userName: 'Priya Nair' }] }}
          taskData={{ id: 'a1', owner: 1002, due_date: null, status: 'open', users: [] }}
          canPin
        />
        <Chat
          label="10,000 messages, 500 at a time"
          stored={{ 0: LONG }}
          page={500}
          lastSeenId="long9299"
          storageKey="gallery_width"
        />
        <Chat label="10,000 messages at once" stored={{ 0: LONG }} lastSeenId="long4999" />
        <Chat label="Empty" stored={{ 0: [] }} />
        <Chat label="Loading" stored={{ 0: [] }} isLoading />
        <Chat label="Failed" stored={{ 0: [] }} failure={{ kind: 'other', message: 'Could not load the messages.' }} />
      </div>
    </SampleStore>
  );
}

/**
 * Taken from the hook's own parameter, so the props passed on to it can't drift from what it
 * accepts.
 */
type Sample = Parameters<typeof useSampleConversation>[0];

interface ChatProps extends Sample, Pick<ChatPanelProps, 'taskData' | 'storageKey'> {
  readonly label: string;
  readonly names?: readonly string[];
  readonly lastSeenId?: string;
  /** Of all rooms but the first. */
  readonly news?: Partial<ChatRoom>;
  readonly canPin?: boolean;
}

/**
 * Splits off what the panel needs and passes the remaining props to the hook. The default name
 * covers a single room; a sample with more rooms must bring a name for each.
 */
function Chat({ label, names = ['Trail map'], lastSeenId, news, canPin, taskData, storageKey, ...sample }: ChatProps) {
  const conversation = useSampleConversation(sample);
  const { messages } = conversation;
  const tabs = useMemo(
    () =>
      [...messages].map(([roomType, held], at): ChatRoom => {
        // For the first room the spread value is false, which adds nothing. News comes first so
        // that the room's own type, name, messages and users win over it.
        return { ...(at > 0 && news), roomType, name: names[at]!, messages: held, users: people };
      }),
    [messages, names, news],
  );
  // Holds room ids as strings, hence the String() conversions in pin.
  const [pinned, setPinned] = useState<ReadonlySet<string>>(new Set(['1']));
  const pin = (room: RoomId, isPinned: boolean) => {
    // Drops the room before adding it again, so both pinning and unpinning start from a list
    // without it. With 1 pinned, pinning 2 gives 1 and 2; unpinning 1 then leaves 2.
    const others = [...pinned].filter((one) => one !== String(room));
    setPinned(new Set(isPinned ? [...others, String(room)] : others));
  };
  // The part of a receipt that is the same for each panel. Without a lastSeenId the panel gets an
  // empty list instead.
  const receipt = { last_seen_at: '2026-01-05 09:00:00', user: people[1]! };
  return (
    <Specimen label={label} className="flex h-160 overflow-hidden rounded-card border border-line">
      <ChatPanelView
        entityType={taskData ? 'task' : 'direct'}
        entityId={label}
        conversation={conversation}
        tabs={tabs}
        taskData={taskData}
        storageKey={storageKey}
        autoFocusInput={false}
        pinnedRoomTypes={pinned}
        onPinTab={canPin ? pin : undefined}
        languages={{ own: 'en', company: 'en' }}
        receipts={{
          isLoading: false,
          lastSeenId,
          receipts: lastSeenId ? [{ ...receipt, company_user_id: 1002, last_seen_message_id: 'task8' }] : [],
          markAsSeen: () => undefined,
        }}
      />
    </Specimen>
  );
}
