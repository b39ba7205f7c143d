import { randomUUID } from 'node:crypto';
import { dayReader } from '#core/lib/dayReader.ts';
import { escapeHtml } from '#core/lib/html.ts';
import { importSourceName } from '#core/lib/importSourceName.ts';
import { safeLink } from '#core/lib/links.ts';
import { isRecord } from '#core/lib/parseRecord.ts';
import { TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { isDoneStatus, newTaskStatus } from '#core/lib/statuses.ts';
import { membersPresent } from '../../../admit.ts';
import { type Call, invalid, Refusal, type Routes } from '../../../call.ts';
import { serverTime } from '../../../clock.ts';
import { line } from '../../../sentFields.ts';
import { ownZone } from '../../../zones.ts';
import { workflowOf } from '../../company/statuses.ts';
import { BLANK_TASK } from '../../tasks/blankTask.ts';
import { NO_DATE } from '../../tasks/dueDay.ts';
import { putOnTask } from '../../tasks/taskPeople.ts';
import type { TaskRow } from '../../tasks/taskRecords.ts';
import { taskRecords } from '../../tasks/tasks.ts';
import type { ProjectRow } from '../projectRecords.ts';
import { findProject, visibleProjects } from '../projects.ts';
import { previewExport } from './previewExport.ts';
import { readExport } from './readExport.ts';

type Fields = Readonly<Record<string, unknown>>;

const LONGEST_TITLE = 255;

export const importTasks: Routes = {
  // Into the projects that an import has made of the same file.
  'POST projects/import-tasks': {
    for: 'staff',
    answer(call) {
      const { tasks, project_id_map: ids } = call.sent;
      if (!Array.isArray(tasks) || !isRecord(ids)) throw invalid({ tasks: ['There is nothing to import.'] });
      const projects = new Map(visibleProjects(call).map((project) => [project.id, project]));
      const idOf = (name: string | null) => (name !== null && Object.hasOwn(ids, name) ? ids[name] : undefined);
      const placed = tasks.filter(isRecord).flatMap((task) => {
        const { source_client_name: client, source_project_name: project } = task;
        // Another client's project of the same name isn't theirs.
        const id = idOf(importSourceName(client, project)) ?? (client ? undefined : idOf(line(project)));
        const found = projects.get(String(id));
        return found ? { task, project: found } : [];
      });
      const created = placed.map(({ task, project }) => toTask(task, project, call));
      addTasks(created, call);
      return {
        totals: { tasks_created: created.length, skipped_no_project_match: tasks.length - created.length },
      };
    },
  },

  'POST upload-asana-json/<projectId>': {
    for: 'staff',
    async answer(call) {
      const [file] = call.files;
      const read = file && (await readExport(file));
      const project = findProject(call.path.projectId, call);
      if (read?.tool !== 'Asana') throw new Refusal(422, 'This is no export of tasks from Asana.');
      const { tasks } = previewExport({ ...read, project: project.name }, 'Asana', ownZone(call));
      const created = tasks.map((task) => toTask(task, project, call));
      addTasks(created, call);
      return { message: `${created.length} task${created.length === 1 ? '' : 's'} imported into ${project.name}.` };
    },
  },
};

interface NewTask {
  readonly task: TaskRow;
  readonly people: readonly number[];
}

function toTask(fields: Fields, project: ProjectRow, call: Call): NewTask {
  const { records, clock } = call;
  const title = line(fields['title']);
  if (!title) throw invalid({ tasks: ['A task needs a title. Nothing was imported.'] });
  if (title.length > LONGEST_TITLE) {
    throw invalid({
      tasks: [`The title "${title.slice(0, 40)}…" is longer than ${LONGEST_TITLE} characters. Nothing was imported.`],
    });
  }
  const due = line(fields['due_date']) ?? '';
  const day = dayReader([due])(due);
  const detail = line(fields['detail']);
  const link = line(fields['external_task_url']);
  const now = serverTime(clock.now());
  const addresses = String(fields['assignee_emails'] ?? '').toLowerCase();
  const people = records.companyUsers.filter(
    ({ company_id, status, user_role, email }) =>
      company_id === project.owner_company_id &&
      status === 'active' &&
      user_role !== 'guest_user' &&
      addresses.split(/[\s,;<>[\]]+/).includes(email.toLowerCase()),
  );
  return {
    task: {
      ...BLANK_TASK,
      id: randomUUID(),
      title,
      detail: detail && `<p>${escapeHtml(detail).replace(/\r?\n/g, '<br>')}</p>`,
      status: statusOf(line(fields['status']), project, call),
      priority: priorityOf(line(fields['priority'])),
      due_date: day ? `${day} 00:00:00` : NO_DATE,
      external_task_url: link && (safeLink(link) ?? null),
      project_id: project.id,
      parent_task_id: null,
      owner: project.default_task_owner ?? call.me.id,
      owner_company_id: project.owner_company_id,
      created_at: now,
      updated_at: now,
    },
    people: people.map(({ id }) => id),
  };
}

const FINISHED = /^(done|completed?|closed|finished|resolved)$/i;

/** The stage of the company's workflow that has such a name. */
function statusOf(name: string | null, project: ProjectRow, { records }: Call): string {
  const stages = workflowOf(records, project.owner_company_id);
  const plain = (text: string) => text.toLowerCase().replace(/[^a-z]/g, '');
  const stage = stages.find(({ value, title }) => name && [value, title].map(plain).includes(plain(name)));
  const done = name && FINISHED.test(name) ? stages.find(({ value }) => isDoneStatus(value, stages)) : undefined;
  return (stage ?? done)?.value ?? newTaskStatus(stages, project);
}

function priorityOf(name: string | null): TaskRow['priority'] {
  const known = TASK_PRIORITIES.find(({ value, label }) =>
    [value, label.toLowerCase()].includes(name?.toLowerCase() ?? ''),
  );
  return known?.value ?? 'regular';
}

/** Without a notice to anybody: there may be thousands. Open pages show them at once. */
function addTasks(created: readonly NewTask[], call: Call): void {
  const { records, me, notify } = call;
  records.tasks = [...records.tasks, ...created.map(({ task }) => task)];
  for (const { task, people } of created) {
    for (const person of people) putOnTask(task, person, 'assigned', call);
    if (task.owner && !people.includes(task.owner)) putOnTask(task, task.owner, 'owner', call);
  }
  const team = membersPresent(records).filter(
    ({ company_id, user_role }) => company_id === me.company_id && user_role !== 'guest_user',
  );
  const tasks = created.map(({ task }) => task);
  for (const reader of team) {
    for (const task of taskRecords(tasks, { ...call, me: reader })) {
      notify(reader.user_id, {
        item_type: 'NEW_TASK',
        new_task: JSON.stringify(task),
        task_id: task.id,
        user: { id: me.user_id },
        users_list: [],
        users_to_notify: [],
      });
    }
  }
}
