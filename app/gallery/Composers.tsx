/*
 * Runs the message composer without a server: a draft that is sent lands in local state and is
 * listed below with the names of its attachments. The composer gets its chat through context and
 * its room, typing and send functions as props.
 */
import { useState } from 'react';
import { ChatPanelContext } from '#components/chat/chatContext.ts';
import type { ChatRoom } from '#components/chat/chatRoom.ts';
import { Composer } from '#components/chat/composer/Composer.tsx';
import type { MessageDraft } from '#components/chat/conversation/conversation.ts';
import { people } from '#testing/samples/agency.ts';
import { sampleChat } from '#testing/samples/chatPanel.ts';
import { MY_COMPANY_ID } from '#testing/samples/person.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Created outside the component, so the context value stays the same object across renders.
 */
const chat = sampleChat({ entityId: 'gallery' });
const typing = { startTyping: () => undefined, stopTyping: () => undefined };
/**
 * Every second person is assigned and the others have no role, which gives the room both cases.
 */
const rooms: readonly ChatRoom[] = [
  {
    roomType: MY_COMPANY_ID,
    name: 'Northlight',
    messages: [],
    users: people.map((person, at) => ({ ...person, task_role: at % 2 ? 'assigned' : undefined })),
  },
];

export default function Composers({ isDark }: SectionProps) {
  const [sent, setSent] = useState<readonly MessageDraft[]>([]);
  // Appends through the updater function, so two quick sends both land. It resolves to true for
  // each draft; a refused send is not played here.
  const send = async (draft: MessageDraft) => {
    setSent((all) => [...all, draft]);
    return true;
  };
  return (
    <SampleStore isDark={isDark}>
      <ChatPanelContext value={chat}>
        <Specimen label="Sends into the list below" className="max-w-115 rounded-card bg-surface">
          <Composer handle={null} rooms={rooms} room={rooms[0]!} typing={typing} send={send} />
        </Specimen>
        <ol aria-label="Sent" className="mt-2 text-12 text-ink-2">
          {sent.map(({ text, attachments = [] }, at) => (
            <li key={at} className="whitespace-pre-wrap">
              {text} {attachments.map(({ name }) => `(${name})`).join(' ')}
            </li>
          ))}
        </ol>
      </ChatPanelContext>
    </SampleStore>
  );
}
