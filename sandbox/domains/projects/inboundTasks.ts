/*
 * Lets outside systems create tasks in a project by posting JSON with the key of an integration. A
 * request has to name an existing integration, then pass the checks of key, activity and rate, and
 * only then is its body read and stored as a task with tags and perhaps an assignee. Once the
 * integration is found, success and refusal alike are written to `integrationLog`. The rate check
 * counts those same entries, so the limit depends on the log being kept.
 */
import { randomUUID } from 'node:crypto';
import { newTaskStatus } from '#core/lib/statuses.ts';
import type { Tag } from '#core/records/tag.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { nextId } from '../../rows.ts';
import { newMember } from '../company/newMember.ts';
import { workflowOf } from '../company/statuses.ts';
import { BLANK_TASK } from '../tasks/blankTask.ts';
import { NO_DATE } from '../tasks/dueDay.ts';
import { addTask } from '../tasks/newTask.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { readInbound } from './inboundFields.ts';
import type { IntegrationLogRow, IntegrationRow, ProjectRow } from './projectRecords.ts';

const MOST_AN_HOUR = 100;
/** Characters of a body that the log keeps. */
const LOGGED_BODY = 5000;

/** How the log calls what came of a request, by the status of its answer. */
const ACTIONS: Readonly<Record<number, string>> = {
  201: 'task_created',
  400: 'task_rejected',
  401: 'key_refused',
  404: 'integration_inactive',
  429: 'request_throttled',
};
/** Of no use to count: whoever goes on sending would never be let in again, and a stranger could shut the form's way. */
const UNCOUNTED = [ACTIONS[401], ACTIONS[429]];

export const inboundTasks: Routes = {
  // Outside systems send this, with the integration's key in place of a session.
  'POST integrations/<id>/tasks': {
    for: 'everyone',
    readsBody: true,
    async answer(call) {
      const body = await call.request.text();
      // This stands outside the `try`: without an integration there is no log to write to, so the
      // refusal goes on up unlogged.
      const { integration, project } = findOpen(call);
      // `ACTIONS` needs an entry for each status that a refusal inside the `try` can have, or the
      // log entry would lack its action. What comes with a wrong key is logged without its body.
      const note = (status: number, result: Pick<IntegrationLogRow, 'error_message' | 'task_id'>) => {
        call.records.integrationLog.push({
          id: nextId(call.records.integrationLog),
          integration_id: integration.id,
          status: status === 201 ? 'success' : 'failed',
          action: ACTIONS[status]!,
          created_at: serverTime(call.clock.now()),
          request_data: status === 401 ? null : body.slice(0, LOGGED_BODY),
          ...result,
        });
      };
      try {
        // Has to come before `createTask`, so that a refused caller leaves no task or tag, and
        // before `note`, so that a request does not count itself.
        refuseUninvited(integration, call);
        const { id } = createTask(body, integration, project, call);
        note(201, { error_message: null, task_id: id });
        return Response.json({ success: true, id }, { status: 201 });
      } catch (error) {
        // Only refusals become answers and log entries; other errors go on up.
        if (!(error instanceof Refusal)) throw error;
        const { status, message, fields } = error;
        // The reasons for single fields follow the message in the log: 'Validation failed:
        // "your-subject" is missing: ...'. A refusal without them leaves the message alone.
        const reasons = Object.values((fields.errors as Record<string, string[]>) ?? {}).flat();
        note(status, { error_message: [message, ...reasons].join(': '), task_id: null });
        return Response.json({ success: false, message, ...fields }, { status });
      }
    },
  },
};

function findOpen({ records, path }: Call) {
  const integration = records.integrations.find(({ id }) => String(id) === path.id);
  const project = records.projects.find(({ id }) => id === integration?.project_id);
  return found(integration && project && { integration, project }, 'Integration');
}

/**
 * The key is checked first, so only somebody who has it learns that the integration is inactive.
 */
function refuseUninvited({ id, api_key, is_active }: IntegrationRow, { records, request, clock }: Call): void {
  if (request.header('X-API-Key') !== api_key) {
    throw new Refusal(401, 'Unauthorized: the header X-API-Key is missing or does not match');
  }
  if (!is_active) throw new Refusal(404, 'Integration not found');
  // Times are compared as texts, so `serverTime` has to write them in a form that sorts by time.
  // An entry exactly an hour old no longer counts.
  const hourAgo = serverTime(new Date(clock.now().getTime() - 3_600_000));
  const lately = records.integrationLog.filter(
    (entry) => entry.integration_id === id && entry.created_at > hourAgo && !UNCOUNTED.includes(entry.action),
  );
  // The present request is not in the log yet: with 99 counted entries it passes as the hundredth,
  // with 100 it is refused. Rejected bodies count as well.
  if (lately.length >= MOST_AN_HOUR) {
    throw new Refusal(429, `Rate limit: more than ${MOST_AN_HOUR} requests in the last hour`);
  }
}

function createTask(body: string, integration: IntegrationRow, project: ProjectRow, call: Call): TaskRow {
  const { records, clock } = call;
  // Throws on a bad body before `tagOf` runs, so such a request leaves no new tags behind.
  const { title, detail, priority, due_date, email, tags } = readInbound(body, integration.field_mappings);
  const now = serverTime(clock.now());
  // The tags 'Map' and 'ferry' with priority 'high' from a 'wordpress' form give Map, ferry,
  // priority-high and via-wordpress.
  const marks = [...tags, ...(priority ? [`priority-${priority}`] : []), `via-${integration.type}`];
  // `tagOf` ignores case, so 'Map' and 'map' lead to one tag; the set keeps its number from
  // appearing twice.
  const task: TaskRow = {
    ...BLANK_TASK,
    id: randomUUID(),
    title,
    detail,
    status: newTaskStatus(workflowOf(records, project.owner_company_id), project),
    priority: 'new',
    due_date: due_date ? `${due_date} 00:00:00` : NO_DATE,
    tag_ids: [...new Set(marks.map((mark) => tagOf(project, mark, call).id))],
    project_id: project.id,
    parent_task_id: null,
    owner: project.default_task_owner,
    owner_company_id: project.owner_company_id,
    created_at: now,
    updated_at: now,
  };
  // Guests can be assigned only if they are in this project. An unknown or missing address matches
  // nobody, and the task is made without an assignee.
  const assignee = records.companyUsers.find(
    (member) =>
      member.company_id === project.owner_company_id &&
      member.status === 'active' &&
      member.email.toLowerCase() === email &&
      (member.user_role !== 'guest_user' ||
        records.projectUsers.some((link) => link.project_id === project.id && link.company_user_id === member.id)),
  );
  // Nobody is signed in, so the integration itself appears as a person: under its own name, with
  // the number 0, and not added to the users.
  const sender = {
    id: 0,
    name: integration.name,
    email: '',
    password_hash: '',
    image_url: null,
    current_company_id: 0,
  };
  const me = newMember(0, project.owner_company_id, sender, now); // in no list, so everybody is told
  addTask(task, new Set(assignee && [assignee.id]), { ...call, me });
  return task;
}

/** The project's tag of that title, made where it has none. */
function tagOf({ id: project_id }: ProjectRow, title: string, { records }: Call): Tag {
  const own = records.tags.filter((tag) => tag.project_id === project_id);
  const known = own.find((tag) => tag.title.toLowerCase() === title.toLowerCase());
  if (known) return known;
  // The number of tags so far puts the new one last. It is pushed at once, so that the next mark
  // gets another number and finds this tag if it has the same title.
  const tag: Tag = { id: nextId(records.tags), title, project_id, order: own.length };
  records.tags.push(tag);
  return tag;
}
