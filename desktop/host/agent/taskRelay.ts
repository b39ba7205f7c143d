import { randomBytes, timingSafeEqual } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { apiPath } from '#core/lib/apiPath.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { type AskWorkspace, Refusal } from '../../agent-tools/askWorkspace.ts';
import { type Fields, fieldsOf } from '../../agent-tools/fields.ts';
import { AGENT_MESSAGE } from '../../agent-tools/postToChat.ts';

export interface TaskRelay {
  /** The REST backend as the agent's tools see it, with `/api`. */
  readonly url: string;
  /** What they sign their requests with. It opens nothing else, and nothing any more once the relay is closed. */
  readonly pass: string;
  close(): void;
}

interface AllowedRequest {
  readonly method: 'GET' | 'POST' | 'PUT';
  readonly path: string | null;
  /** How its query begins, when it has one. A whole number ends it. */
  readonly query?: string;
  /** Fields that must be sent just so. */
  readonly fixed?: Fields;
  /** Fields with a text or a number of the agent's own. */
  readonly free?: readonly string[];
  /** What the tools read of the answer, at whatever depth. Nothing else reaches the agent. */
  readonly reads: readonly string[];
}

const FILE = ['name', 'type', 'description', 'file_path', 'url', 'body'];
const TASK = ['id', 'title', 'status', 'priority', 'due_date', 'parent_task_id'];
const WHOLE_TASK = [...TASK, 'detail', 'note', 'estimate', 'branch', 'pr', 'project_id', 'external_task_url'];
const MESSAGE = [
  ...['sender_name', 'is_bot', 'created_at', 'timestamp', 'message', 'file_name'],
  ...['company_user_id', 'is_system', 'type'], // who speaks decides whether it is markup
];

const LONGEST_BODY = 1_000_000;
/** Anybody on this machine can connect, and each connection takes one of the files that the program may have open. */
const MOST_CONNECTIONS = 50;

/**
 * Lets an agent's tools reach the server, in the name of the person for whom it works and without their token: for its own
 * task and that task's project alone.
 */
export async function openTaskRelay(
  ask: AskWorkspace,
  taskId: string,
  projectId: string | null | undefined,
): Promise<TaskRelay> {
  let project = projectId;
  const pass = randomBytes(32).toString('hex');
  const server = createServer((request, response) => {
    const reply = (status: number, text: string) =>
      response.writeHead(status, { 'content-type': 'application/json' }).end(text);
    answer(request).then(
      (text) => reply(200, text),
      (error: Error) => {
        const status = error instanceof Refusal ? error.status : 502;
        reply(status, JSON.stringify({ success: false, message: error.message }));
      },
    );
  });
  server.maxConnections = MOST_CONNECTIONS;
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  const host = `127.0.0.1:${(server.address() as AddressInfo).port}`;

  /** All that the tools send. */
  const allowed = (): readonly AllowedRequest[] => [
    {
      method: 'GET',
      path: apiPath`tasks/${taskId}/quick`,
      reads: ['task', ...WHOLE_TASK, 'files', ...FILE, 'task_users', 'user'],
    },
    {
      method: 'GET',
      path: apiPath`tasks/${taskId}/messages-initial/${AGENT_MESSAGE.room_type}`,
      query: 'before=',
      reads: ['messages', ...MESSAGE, 'attachments', ...FILE, 'has_older'],
    },
    {
      method: 'GET',
      path: apiPath`load-projects/${project}`,
      query: 'status=all&page_number=',
      reads: ['tasks', ...TASK, 'last_page', 'project', 'files', 'resources', ...FILE],
    },
    {
      method: 'PUT',
      path: apiPath`tasks/${taskId}`,
      fixed: { id: taskId },
      free: ['status'],
      reads: ['task', ...TASK],
    },
    {
      method: 'POST',
      path: 'new_task_messages',
      fixed: { ...AGENT_MESSAGE, task_id: taskId },
      free: ['id', 'message', 'timestamp'],
      reads: [],
    },
  ];

  async function answer(request: IncomingMessage): Promise<string> {
    const { method, url = '', headers } = request;
    // Against DNS rebinding: a web page reaches this port under its own host name alone.
    if (headers.host !== host || !isSame(headers.authorization, `Bearer ${pass}`)) throw new Refusal(401);
    const sent = method === 'GET' ? undefined : await readFields(request);
    const known = allowed().find((one) => one.method === method && isPathOf(one, url) && isSentBy(one, sent));
    if (!known) throw new Refusal(403, { message: 'An agent reaches its own task and project alone.' });
    const fields = await ask(known.method, url.slice('/api/'.length), sent);
    const { project_id } = fieldsOf(fields.task);
    if (project_id) project = String(project_id); // people may move the task meanwhile
    return JSON.stringify(fields, [...known.reads]);
  }

  return {
    url: `http://${host}/api`,
    pass,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}

function isSame(given: string | undefined, expected: string): boolean {
  const [one, other] = [Buffer.from(given ?? ''), Buffer.from(expected)];
  return one.length === other.length && timingSafeEqual(one, other);
}

/** Compared to the letter: whatever else would lead to the same place is no request of our tools. */
function isPathOf({ path, query }: AllowedRequest, url: string): boolean {
  if (path === null) return false;
  const start = `/api/${path}?${query}`;
  return url === `/api/${path}` || (!!query && url.startsWith(start) && /^\d+$/.test(url.slice(start.length)));
}

function isSentBy({ fixed = {}, free = [] }: AllowedRequest, sent: Fields = {}): boolean {
  const isFree = (name: string) => free.includes(name) && ['string', 'number'].includes(typeof sent[name]);
  return (
    Object.keys(fixed).every((name) => sent[name] === fixed[name]) &&
    Object.keys(sent).every((name) => Object.hasOwn(fixed, name) || isFree(name))
  );
}

async function readFields(request: IncomingMessage): Promise<Fields | undefined> {
  let text = '';
  for await (const chunk of request.setEncoding('utf8')) {
    text += chunk;
    if (text.length > LONGEST_BODY) throw new Refusal(413);
  }
  return parseRecord<Fields>(text);
}
