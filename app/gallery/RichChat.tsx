/*
 * Shows the rich chat panel three times: on a task with three rooms, on an invoice with a single
 * list, and while loading. No server takes part in the messages: the callbacks given to the panel
 * write to React state, and the new lists come back to it as props. For the task, each simulated
 * request passes through one helper that waits, then either refuses or applies its change. The two
 * checkboxes decide whether that helper refuses and whether uploads are slowed.
 */
import { useMemo, useState } from 'react';
import type { ChatTask } from '#components/chat/chatContext.ts';
import type { ShownMessage } from '#components/chat/chatRoom.ts';
import { RichChatPanel } from '#components/chat/richText/RichChatPanel.tsx';
import { sameId } from '#core/lib/sameId.ts';
import { dayIn, serverNow } from '#core/lib/time.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { people } from '#testing/samples/agency.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { clientTalk, olderTalk, teamTalk, ticketTalk } from './chats/richMessages.ts';
import { useSlowUploads } from './chats/useSlowUploads.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

const TEAM = people.slice(0, 4);
/**
 * Ids, not people: the same list picks the client's room members, marks project users among the
 * candidates and tells the panel who is a guest.
 */
const GUESTS = [1007];
const CLIENT = people.filter(({ id }) => GUESTS.includes(id));
/**
 * Everybody can be offered for a mention, but only some belong to the project: ids up to 1003 and
 * the guests. So 1002 and 1007 get true, 1004 gets false.
 */
const CANDIDATES = people.map((person) => ({
  ...person,
  isProjectUser: person.id <= 1003 || GUESTS.includes(person.id),
}));
/**
 * The due date lies two days back while the status is open, so the task is shown as one past due.
 */
const TASK: ChatTask = { id: 'a1', owner: ME, due_date: dayIn(-2), status: 'open' };

export default function RichChat({ isDark }: SectionProps) {
  const [refuses, setRefuses] = useState(false);
  // Kept here and not in the task's chat, because the hook that slows uploads is called once for
  // the whole section.
  const [isSlow, setIsSlow] = useState(false);
  useSlowUploads(isSlow);
  return (
    <SampleStore isDark={isDark}>
      <div className="flex flex-wrap gap-5">
        <label className="flex items-center gap-2">
          <Checkbox checked={refuses} onChange={() => setRefuses(!refuses)} />
          The server refuses everything
        </label>
        <label className="flex items-center gap-2">
          <Checkbox checked={isSlow} onChange={() => setIsSlow(!isSlow)} />
          Uploads take five seconds
        </label>
      </div>
      <div className="grid gap-5 md:grid-cols-2">
        <TaskChat refuses={refuses} />
        <InvoiceChat />
        <Specimen label="Loading" className={FRAME}>
          <RichChatPanel taskId="loading" fetchLoading {...SILENT} />
        </Specimen>
      </div>
    </SampleStore>
  );
}

const FRAME = 'h-160 overflow-hidden rounded-card border border-line';
/**
 * Accepts a message without keeping it: the promise succeeds at once and no list changes. The
 * loading panel uses it for both kinds of message, the invoice for files.
 */
const taken = () => Promise.resolve({ success: true } as const);
const SILENT = { onCreateTextMessage: taken, onCreateFileMessage: taken };

/** A task with rooms for the team, for its client and for support, whose server is this page. */
function TaskChat({ refuses }: { readonly refuses: boolean }) {
  // The messages by room. Object keys are strings, so the number 201 and the key '201' reach the
  // same list; that lets a room id index it directly and lets Object.entries rebuild it.
  const [rooms, setRooms] = useState<Readonly<Record<string, readonly ShownMessage[]>>>({
    201: teamTalk,
    202: clientTalk,
    ticket: ticketTalk,
  });
  const [room, setRoom] = useState<RoomId>(201);
  const [task, setTask] = useState(TASK);
  const [assigned, setAssigned] = useState([1002]);
  // One flag for the three rooms: after older messages have been loaded in one, none of them
  // offers more.
  const [hasMore, setHasMore] = useState(true);
  const [files, setFiles] = useState<readonly string[]>([]);

  // Edits one room's list and leaves the other arrays as they are. It works on the latest state,
  // so two changes in a row both count. The room has to be one of the three keys, or the edit
  // would be given undefined.
  const change = (type: RoomId, edit: (list: readonly ShownMessage[]) => readonly ShownMessage[]) =>
    setRooms((all) => ({ ...all, [type]: edit(all[type]!) }));
  // Runs an edit over the messages of all rooms, as the callbacks for editing and deleting pass no
  // room. Returning undefined removes a message: it turns into an empty array, which flatMap
  // drops. Deleting one of three messages thus leaves a list of two, and the other rooms keep
  // theirs.
  const changeAll = (edit: (message: ShownMessage) => ShownMessage | undefined) =>
    setRooms((all) =>
      Object.fromEntries(Object.entries(all).map(([type, list]) => [type, list.flatMap((one) => edit(one) ?? [])])),
    );
  // Plays the server: 300 ms pass, then the step runs, or a 503 is returned and the step never
  // runs, so a refusal leaves the state as it was. Whether it refuses is fixed by the render that
  // made the callback; ticking the box during the wait doesn't change a request under way.
  async function answer(step: () => void): Promise<ServiceResult<object>> {
    await new Promise((done) => void setTimeout(done, 300));
    if (refuses) return { success: false, status: 503, message: 'The sample server refuses this.' };
    step();
    return { success: true };
  }
  // Appends a message to a room. The fields come last and so win over the defaults: a text message
  // keeps the id that the panel gave it, a file gets a random one, and the button below the chat
  // writes as 1007 instead of ME.
  const add = (type: RoomId, fields: Partial<ShownMessage>) =>
    change(type, (list) => [
      ...list,
      sampleMessage({ id: crypto.randomUUID(), company_user_id: ME, created_at: serverNow(), timestamp: 0, ...fields }),
    ]);

  // Rebuilt only when a message list changes, so assigning a person or adding a file hands the
  // panel the same array as before.
  const tabs = useMemo(
    () => [
      { id: 201, name: 'Northlight', messages: rooms[201]!, users: TEAM },
      { id: 202, name: 'Kestrel Outdoor', messages: rooms[202]!, users: CLIENT },
      { id: 'ticket', name: 'Ticket', messages: rooms['ticket']!, users: people.slice(1, 2), isTicket: true },
    ],
    [rooms],
  );
  return (
    <div className="min-w-0">
      <Specimen label="A task with three rooms: Grace Fennimore sees the second one alone" className={FRAME}>
        <RichChatPanel
          taskId="a1"
          projectId="p1"
          ownerId={task.owner}
          taskData={task}
          setTaskData={setTask}
          assigned={assigned}
          onAssignUsers={(id) => setAssigned((ids) => [...ids, id])}
          tabs={tabs}
          chatRoom={room}
          setChatRoom={setRoom}
          guestUserIds={GUESTS}
          mentionUsers={CANDIDATES}
          hasMore={hasMore}
          onLoadMore={(type) =>
            answer(() => {
              // Older messages go in front, which keeps the list in order of time. Both changes
              // belong to the step: after a refusal the flag stays true and loading can be tried
              // again.
              change(type, (list) => [...olderTalk, ...list]);
              setHasMore(false);
            })
          }
          onCreateTextMessage={(message, previews, type, id) =>
            answer(() => add(type, { id, message, metadata: JSON.stringify(previews) }))
          }
          onCreateFileMessage={({ file_path, thumbnail_path, type: file_type, name }, type) =>
            answer(() =>
              add(type, { message: name ?? '', is_file: true, file_path, file_type, thumbnail: thumbnail_path }),
            )
          }
          onUploadFiles={(sent) => setFiles((all) => [...all, ...sent.map(({ name, file_path }) => name || file_path)])}
          updateMessage={(edited) =>
            answer(() => changeAll((one) => (one.id === edited.id ? { ...edited, edited_at: serverNow() } : one)))
          }
          deleteMessage={({ id }) => answer(() => changeAll((one) => (one.id === id ? undefined : one)))}
          setInternalMessages={(message) => change(201, (list) => [...list, message])}
        />
      </Specimen>
      <p className="tlm-hint">
        On the task:{' '}
        {people
          .filter(({ id }) => assigned.some((one) => sameId(one, id)))
          .map(({ name }) => name)
          .join(', ')}
      </p>
      <p className="tlm-hint">Files of the task: {files.join(', ') || 'none'}</p>
      <button
        type="button"
        className="tlm-btn btn-secondary btn-sm mt-2"
        onClick={() => add(202, { company_user_id: 1007, message: '<p>Is the map ready?</p>' })}
      >
        Grace writes
      </button>
    </div>
  );
}

/** One list of messages without tabs, nobody to mention, nothing to edit. */
function InvoiceChat() {
  // Starts with the same constant as the client's room of the task, but in its own state: what is
  // written here doesn't show up there.
  const [messages, setMessages] = useState(clientTalk);
  // Stands in for the draft a server would keep. The panel gets it as the previous draft and hands
  // back each new one through the setter.
  const [draft, setDraft] = useState('<p>It includes the <em>summer harbours</em>.</p>');
  return (
    <Specimen label="An invoice, and what its server keeps of an unsent message" className={FRAME}>
      <RichChatPanel
        chatType="invoice"
        taskId="1012"
        messages={messages}
        internalMessages={messages}
        onCreateTextMessage={async (message, _previews, _room, id) => {
          // Adds the message at once, with neither the delay nor the refusal of the task's chat,
          // and under the id that came from the panel.
          setMessages((list) => [
            ...list,
            sampleMessage({ id, company_user_id: ME, message, created_at: serverNow(), timestamp: 0 }),
          ]);
          return { success: true };
        }}
        onCreateFileMessage={taken}
        prevDraftMessage={draft}
        onCreateDraftMessage={setDraft}
      />
    </Specimen>
  );
}
