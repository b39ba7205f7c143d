/*
 * Turns the tool calls of an agent into requests to the workspace server and cuts the answers down
 * to what the agent needs. Each tool gets its arguments as strings, together with the `ask`
 * function that carries its request. Records in the answers go through `pick`, which drops fields
 * that say nothing and passes formatted ones through `visibleMarkup`. What the agent writes goes
 * the other way, from Markdown to HTML, before it reaches the chat.
 */
import { apiPath } from '#core/lib/apiPath.ts';
import { isFormatted } from '#core/lib/isFormatted.ts';
import type { AskWorkspace } from './askWorkspace.ts';
import { type Fields, fieldsOf, listOf } from './fields.ts';
import { markdownToHtml } from './markdownToHtml.ts';
import { AI_ROOM, postToChat } from './postToChat.ts';
import { visibleMarkup } from './visibleMarkup.ts';

/**
 * The functions rely on every name under `needs` being given. Values are strings by type, also the
 * numbers under `takes`, so that they can go straight into a path.
 */
export interface Tool {
  readonly description: string;
  /** Texts that must be given. */
  readonly needs: Readonly<Record<string, string>>;
  /** Whole numbers that may be given. */
  readonly takes?: Readonly<Record<string, string>>;
  /** Resolves to what the agent reads. */
  readonly use: (given: Readonly<Record<string, string>>, ask: AskWorkspace) => Promise<unknown>;
}

const TASK = { task_id: 'Id of the task' };
const PROJECT = { project_id: 'Id of the project, as get_task tells it' };

/** What an agent can do with its task, by the names that it is told. */
export const TASK_TOOLS: Readonly<Record<string, Tool>> = {
  get_task: {
    description: 'Read a task: what is to be done, its status, people, files and project.',
    needs: TASK,
    async use({ task_id }, ask) {
      const { task, task_users } = await ask('GET', apiPath`tasks/${task_id}/quick`);
      return {
        ...pick(task, 'id', 'title', 'detail', 'note', 'status', 'priority', 'due_date', 'estimate', 'branch', 'pr'),
        ...pick(task, 'project_id', 'parent_task_id', 'external_task_url'),
        people: listOf(task_users).map(({ user }) => fieldsOf(user).name),
        files: listOf(fieldsOf(task).files).map(fileOf),
      };
    },
  },

  get_messages: {
    description:
      "Read the newest messages of a task's chat, oldest first. Earlier ones are there when has_older is true.",
    needs: TASK,
    takes: { before: 'Read those before this timestamp of a message' },
    // The query is added only to a path that isn't falsy: with `before` as 1700 it ends in
    // `?before=1700`. In each message the later spread wins over `pick`, so text that isn't
    // formatted stays as typed. "a <b> c" would otherwise be parsed as markup and come out with a
    // closing tag.
    async use({ task_id, before }, ask) {
      const path = apiPath`tasks/${task_id}/messages-initial/${AI_ROOM}`;
      const { messages, has_older } = await ask('GET', path && before ? `${path}?before=${before}` : path);
      return {
        messages: listOf(messages).map((message) => ({
          ...pick(message, 'sender_name', 'is_bot', 'created_at', 'timestamp', 'message', 'file_name'),
          ...(Boolean(message.message) && !isFormatted(message) && { message: message.message }), // each sign of it is seen
          files: listOf(message.attachments).map(fileOf),
        })),
        has_older,
      };
    },
  },

  post_message: {
    description: "Write a message to a task's chat, where the team reads it.",
    needs: { ...TASK, message: 'The text, in Markdown' },
    async use({ task_id, message }, ask) {
      await postToChat(ask, task_id!, markdownToHtml(message!));
      return 'The message is in the chat.';
    },
  },

  update_task_status: {
    description: 'Set the status of a task.',
    needs: { ...TASK, status: 'The new status, such as "in-progress", "need-info" or "turned_in"' },
    // One spelling is translated: "turned_in" is sent as "turned-in", any other status as it is.
    // The agent reads the status from the server's answer, not the one it asked for.
    async use({ task_id, status }, ask) {
      const changes = { id: task_id, status: status === 'turned_in' ? 'turned-in' : status };
      const { task } = await ask('PUT', apiPath`tasks/${task_id}`, changes);
      return pick(task, 'id', 'status');
    },
  },

  get_project_tasks: {
    description: 'List the tasks of a project, page by page.',
    needs: PROJECT,
    takes: { page: 'Which page; the first when missing' },
    async use({ project_id, page = '1' }, ask) {
      const path = apiPath`load-projects/${project_id}`;
      const { tasks, last_page } = await ask('GET', path && `${path}?status=all&page_number=${page}`);
      return {
        tasks: listOf(tasks).map((task) =>
          pick(task, 'id', 'title', 'status', 'priority', 'due_date', 'parent_task_id'),
        ),
        last_page,
      };
    },
  },

  list_project_files: {
    description: 'List the files, links and notes of a project.',
    needs: PROJECT,
    // Asks the same path as get_project_tasks but without a query, and reads `project` from the
    // answer. Files come first, then resources.
    async use({ project_id }, ask) {
      const project = fieldsOf((await ask('GET', apiPath`load-projects/${project_id}`)).project);
      return [...listOf(project.files), ...listOf(project.resources)].map(fileOf);
    },
  },
};

/** A file, a link or a note. */
const fileOf = (file: Fields) => pick(file, 'name', 'type', 'description', 'file_path', 'url', 'body');

/**
 * A field with markup that is added to a `pick` call has to be named here too, or what is hidden
 * in it would reach the agent.
 */
const FORMATTED = ['detail', 'note', 'message', 'body'];

/** Those of the fields that say something, so that an agent reads no more than it must. */
function pick(record: unknown, ...names: readonly string[]): Fields {
  // Zero and false count as nothing, too: a message with `is_bot: false` reaches the agent without
  // `is_bot`. A missing field can therefore mean null, empty, zero or false.
  const saysNothing = (value: unknown) => !value || value === '0000-00-00 00:00:00';
  return Object.fromEntries(
    Object.entries(fieldsOf(record))
      .filter(([name, value]) => names.includes(name) && !saysNothing(value))
      .map(([name, value]) => [name, FORMATTED.includes(name) ? visibleMarkup(String(value)) : value]),
  );
}
