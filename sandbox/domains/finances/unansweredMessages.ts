/*
 * Looks at the last message of each task conversation and lists it if a client wrote it, it asks
 * for something and it is less than 14 days old. Messages of visible tasks are grouped by chat and
 * room, the latest of each group is judged, and project and client are then looked up through the
 * task.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import type { UnansweredMessage } from '#core/records/financeSignals.ts';
import type { Call } from '../../call.ts';
import type { MessageRow } from '../chat/chatRecords.ts';
import { plainText } from '../chat/plainText.ts';
import { projectOf } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/** Older ones were settled elsewhere. */
const DAYS = 14;
const LONGEST = 160;

const REQUEST =
  /\b(please|could (you|we)|can (you|we)|would you|let (me|us) know|need you|we need|i need|waiting for)\b/i;

/** Questions and requests of clients that nobody has answered in their task, the longest wait first. */
export function unansweredMessages(call: Call): UnansweredMessage[] {
  const { records, clock } = call;
  const now = clock.now().getTime();
  const tasks = new Map(visibleTasks(call).map((task) => [task.id, task]));
  const clients = new Map(
    records.companyUsers.filter((row) => row.user_role === 'guest_user').map((row) => [row.id, row.name]),
  );
  // Dropped before the latest is picked, so a bot's message or a deleted one doesn't count as a
  // reply.
  const said = records.messages.filter(
    (row) => row.chat_type === 'task' && tasks.has(row.chat_id) && row.type === null && !row.deleted_at && !row.is_bot,
  );
  // The latest comes first, the test for clients after it. The other way round, a question would
  // stay listed after a colleague had replied.
  return [...groupBy(said, (row) => `${row.chat_id} ${row.room_type}`).values()]
    .map((rows) => rows.reduce((latest, row) => (row.timestamp > latest.timestamp ? row : latest)))
    .filter((row) => clients.has(row.company_user_id ?? 0) && now - row.timestamp < DAYS * DAY && reasonOf(row))
    .sort((a, b) => a.timestamp - b.timestamp)
    .map((row) => {
      const task = tasks.get(row.chat_id)!;
      const { project, client } = projectOf(task, records);
      const text = plainText(row);
      return {
        message_id: row.id,
        client: client ? { name: client.name } : null,
        task: { title: task.title, project: project?.name ?? null },
        author: clients.get(row.company_user_id!) ?? null,
        snippet: text.length > LONGEST ? `${text.slice(0, LONGEST).trim()}…` : text,
        reason: reasonOf(row)!,
        hours_waiting: Math.floor((now - row.timestamp) / HOUR),
        days_waiting: Math.floor((now - row.timestamp) / DAY),
      };
    });
}

function reasonOf(message: MessageRow): 'question' | 'request' | undefined {
  const text = plainText(message);
  // A question mark wins over the wording: "Could you send it?" is a question, "Please send it" a
  // request.
  if (/[?？]/.test(text)) return 'question';
  return REQUEST.test(text) ? 'request' : undefined;
}
