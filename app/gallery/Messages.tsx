/*
 * Shows chat messages in three rooms that can be edited without a server. Module constants
 * describe the messages, and each Talk copies its list into state and hands MessageRow a chat
 * context whose actions change that state. SampleStore supplies the task and people that the
 * messages refer to. Changes last as long as the Talk stays mounted.
 */
import { useMemo, useState, type ReactNode } from 'react';
import { type ChatContext, ChatPanelContext } from '#components/chat/chatContext.ts';
import type { ShownMessage } from '#components/chat/chatRoom.ts';
import { MessageRow } from '#components/chat/message/MessageRow.tsx';
import { startsGroup } from '#components/chat/message/startsGroup.ts';
import type { ReadReceipt } from '#core/records/chat.ts';
import { people } from '#testing/samples/agency.ts';
import { sampleChat, sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

const [THEO, INES, PRIYA, JONAS] = [1002, 1003, 1004, 1005];
/**
 * Stands both in the text of r11 and as the id of the sample task, so the reference in the message
 * and the task in the store must keep the same value.
 */
const MAP = 'a0000000-0000-4000-8000-000000000001';

/**
 * Takes the time as hours and minutes and adds the day and seconds: '09:12' becomes '2026-01-05
 * 09:12:00'. The extra fields are spread last, so they can override what the arguments set.
 */
const message = (id: string, from: number | null, time: string, text: string, fields: Partial<ShownMessage> = {}) =>
  sampleMessage({ id, company_user_id: from, created_at: `2026-01-05 ${time}:00`, message: text, ...fields });

/**
 * Ids are referred to elsewhere: r6 quotes r2, and the read receipts hang on r9. The order is the
 * order shown, and grouping compares a row with the one before it. Reading location.origin as the
 * module loads requires a browser.
 */
const ROOM = [
  message('r1', PRIYA, '09:12', 'On the coast the pins still overlap when I zoom in. Can the radius follow the zoom?'),
  message('r2', THEO, '09:20', 'Yes. I would go from 60 pixels far out to 20 close up.'),
  message('r3', THEO, '09:21', 'The colours stay as they are.'),
  message('r4', INES, '09:22', 'was added to the task', { type: 'task_updated' }),
  message('r5', THEO, '14:05', '', {
    attachments: [
      { url: `${location.origin}/apple-touch-icon.png`, thumbnail: null, type: 'image/png', name: 'clusters.png' },
    ],
  }),
  message('r6', PRIYA, '14:09', 'Much better. The ferry stops can be read again.', {
    reply_to: {
      id: 'r2',
      message: 'Yes. I would go from 60 pixels far out',
      deleted_at: null,
      sender_name: 'Theo Okafor',
    },
    reactions: { '👍': [ME, THEO], '🎉': [THEO] },
  }),
  message(
    'r7',
    THEO,
    '15:50',
    'Left to do:\n- [x] Radius for each zoom level\n- [x] No jump while zooming\n- [ ] Numbers above 99\n- [ ] Old tablets',
  ),
  message('r8', ME, '16:02', '@Theo Okafor please keep the old radius for the printed map.', {
    edited_at: '2026-01-05 16:04:00',
  }),
  message('r9', ME, '16:03', 'Page 4 has the sizes.', {
    attachments: [
      { url: 'files/trail-map-brief.pdf', thumbnail: null, type: 'application/pdf', name: 'trail-map-brief.pdf' },
    ],
  }),
  message('r10', THEO, '16:30', '', { deleted_at: '2026-01-05 16:31:00', is_deleted: true }),
  message(
    'r11',
    PRIYA,
    '16:45',
    `This one goes live together with [#KES:#1f7a5c:${MAP}:Rebuild the map], the shop follows: [#BIR]`,
  ),
];

/**
 * Covers a sender in another time zone, a bot whose text is HTML, and the two delivery states of a
 * message that has not arrived.
 */
const OFFERS = [
  message('o1', PRIYA, '08:45', 'Sam asks whether the islands can keep their own colour. Is that in the budget?'),
  message('o2', JONAS, '14:20', 'I can draw them today, until 6 PM', { created_timezone: 'Pacific/Auckland' }),
  message(
    'o3',
    THEO,
    '15:41',
    '<p>Clusters of a single pin remain at levels <b>13</b> and <b>14</b>, on 41 of 640 trails.</p>',
    { is_bot: true },
  ),
  message('o4', ME, '15:50', 'Yes. Draw single ones as plain pins, please.'),
  message('o5', ME, '15:51', 'And the two islands stay apart.', { delivery: 'sending' }),
  message('o6', ME, '15:52', 'At every zoom.', { delivery: 'not sent' }),
];

/**
 * The details travel as a JSON string in metadata, not as fields of the message. Fields given by
 * the caller come last and replace the defaults, so a card names just what differs.
 */
const commitment = (id: string, fields: object) =>
  message(id, null, '11:03', '', {
    metadata: JSON.stringify({
      action: 'commitment_pending',
      commitment_id: 1,
      maker_company_user_id: ME,
      witness_company_user_id: PRIYA,
      description: 'Choose the harbour picture for the homepage',
      suggested_due_date: '2026-01-09',
      ...fields,
    }),
  });

/**
 * The first three cards change the role of the signed-in person: maker in c1, witness in c2, and
 * neither in c3, where the witness stays PRIYA.
 */
const CARDS = [
  commitment('c1', {}),
  commitment('c2', { maker_company_user_id: THEO, witness_company_user_id: ME }),
  commitment('c3', { action: 'commitment_confirmed', maker_company_user_id: THEO }),
  commitment('c4', { action: 'commitment_declined' }),
  message('c5', null, '08:00', 'This task is past its due date. Do you want to adjust the due date?', {
    is_due_date: true,
  }),
  message('c6', null, '11:00', 'Mara Lindqvist sent the invoice', {
    metadata: JSON.stringify({
      action: 'invoice_sent',
      subject: 'Invoice 1012 from Northlight Studio',
      body: '<p>Hello,</p><p>here is our invoice for last month. Thank you for the good work together.</p>',
      invoice_link: 'https://example.test/invoice/1012',
    }),
  }),
];

/**
 * Both receipts point at r9, the same id that Talk checks before passing them to a row. Renaming
 * that message means changing all three places.
 */
const SEEN: readonly ReadReceipt[] = [THEO, PRIYA].map((id) => ({
  company_user_id: id,
  last_seen_message_id: 'r9',
  last_seen_at: '',
  user: {
    name: id === THEO ? 'Theo Okafor' : 'Priya Nair',
    color: id === THEO ? '#009688' : '#FF9800',
    image_url: null,
  },
}));

export default function Messages({ isDark }: SectionProps) {
  const tasks = [sampleTask({ id: MAP, title: 'Rebuild the trail-finder map with clustered pins', project_id: 'p1' })];
  // Gives one person the time zone that message o2 was written in. The person is copied, so the
  // shared sample stays unchanged for other sections.
  const company_users = people.map((person) =>
    person.id === JONAS ? { ...person, timezone: 'Pacific/Auckland' } : person,
  );
  return (
    <SampleStore isDark={isDark} more={{ tasks, company_users }}>
      <div className="grid items-start gap-5 md:grid-cols-2">
        <Talk label="A room from its beginning" first={ROOM} />
        <div className="grid gap-5">
          <Talk label="What a message offers" first={OFFERS} />
          <Talk label="Cards" first={CARDS} />
        </div>
      </div>
    </SampleStore>
  );
}

interface TalkProps {
  readonly label: string;
  readonly first: readonly ShownMessage[];
}

/** A room whose messages can be changed, as long as the page is open. */
function Talk({ label, first }: TalkProps) {
  // The prop is just the starting value; a later change of first would not reach the state.
  const [messages, setMessages] = useState(first);
  // The empty dependency list is sound because React keeps a state setter the same for the life of
  // the component. The context value therefore stays identical while messages change.
  const chat = useMemo(() => createChat(setMessages), []);
  // Grouping is worked out anew on each render from the row before, so removing a row can change
  // how the next one starts. The first row gets undefined as its predecessor.
  const rows: ReactNode[] = messages.map((row, at) => (
    <li key={row.id} className="flow-root">
      <MessageRow
        message={row}
        startsGroup={startsGroup(row, messages[at - 1])}
        seenBy={row.id === 'r9' ? SEEN : []}
        isLast={at === messages.length - 1}
      />
    </li>
  ));
  return (
    <Specimen label={label} className="tlm-card px-4 pt-4 pb-3">
      <ChatPanelContext value={chat}>
        <ul>{rows}</ul>
      </ChatPanelContext>
    </Specimen>
  );
}

/**
 * Builds the actions once per Talk. They pass updater functions to the setter instead of holding a
 * list, so two actions in quick succession build on each other and neither works from an old list.
 */
function createChat(
  setMessages: (change: (now: readonly ShownMessage[]) => readonly ShownMessage[]) => void,
): ChatContext {
  // Merges what make returns into the row with this id. It resolves to true even if no row
  // matches, in which case the rows stay as they were.
  const change = (id: string, make: (row: ShownMessage) => Partial<ShownMessage>) => {
    // Other rows keep their object identity and the order stays the same; the changed row is a new
    // object, as React state must not be altered in place.
    setMessages((now) => now.map((row) => (row.id === id ? { ...row, ...make(row) } : row)));
    return Promise.resolve(true);
  };
  return sampleChat({
    conversation: {
      edit: (id, text) => change(id, () => ({ message: text, edited_at: '2026-01-05 17:00:00' })),
      // Marks the row as deleted but leaves it in the list, unlike discard, which takes it out
      // altogether.
      remove: (id) => change(id, () => ({ deleted_at: '2026-01-05 17:00:00', is_deleted: true })),
      // The row then stays at 'sending', as nothing here completes the delivery.
      resend: (id) => change(id, () => ({ delivery: 'sending' })),
      discard: (id) => setMessages((now) => now.filter((row) => row.id !== id)),
      react: (id, emoji) =>
        change(id, ({ reactions }) => {
          // An emoji nobody has used yet has no entry, so it starts from an empty list.
          const others = (reactions[emoji] ?? []).filter((person) => person !== ME);
          const isTakenBack = reactions[emoji]?.includes(ME);
          // Toggles the signed-in person and leaves the others alone. On r6 the thumb goes from
          // [ME, THEO] to [THEO], and a second press gives [THEO, ME]. When the last person
          // withdraws, the emoji keeps an empty list.
          return { reactions: { ...reactions, [emoji]: isTakenBack ? others : [...others, ME] } };
        }),
    },
    taskData: { id: 'a1', owner: ME, due_date: '2026-01-02', status: 'open' },
    onDueDateAction: () => undefined,
  });
}
