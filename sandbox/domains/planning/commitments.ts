/*
 * Serves the commitments that people have agreed to: listing, writing, changing, logging progress
 * and turning one into a task. Routes that name a commitment find it through findCommitment, which
 * shows it only to its two parties, and refuseOthers then keeps most changes to the person who
 * promised. Sent fields pass through the readers of readersFor, which know what this person may
 * refer to. Changes go through changeCommitment, which stamps the time, and commitmentRecord
 * shapes the answers.
 */
import { randomUUID } from 'node:crypto';
import { commitmentPlainText } from '#core/lib/commitmentText.ts';
import type { Commitment } from '#core/records/planning.ts';
import { type Call, found, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId, pageOf } from '../../rows.ts';
import { day, isEmpty, line, oneOf, orNone, readFields, required, text, Unreadable } from '../../sentFields.ts';
import { todayOf } from '../../zones.ts';
import { visibleProjects } from '../projects/projects.ts';
import { createTask } from '../tasks/newTask.ts';
import { taskRecord, visibleTask, visibleTasks } from '../tasks/tasks.ts';
import type { CommitmentRow } from './planningRecords.ts';

/** Of those that were kept or missed. The open ones come all at once. */
const PAGE_SIZE = 20;

/**
 * Proposed and declined rows are narrowed out by isAgreed, so code that takes this type need not
 * think of them.
 */
type Agreed = CommitmentRow & Pick<Commitment, 'status'>;

export const commitments: Routes = {
  // What the person promised, and the open ones that were promised to them.
  'GET commitments': {
    for: 'staff',
    answer(call) {
      const { records, me, sent } = call;
      // Compared below with the first ten characters of a due date, so "2026-03-06 17:00:00"
      // counts as due on 2026-03-06. Open promises that are overdue are counted as well.
      const today = todayOf(call);
      const agreed = records.commitments.filter(isAgreed);
      // The stats and the resolved list cover only what the person promised. The open list also
      // holds what others promised to them. Each filter makes a new array, so sorting these does
      // not reorder the records.
      const own = agreed.filter((row) => row.made_by_company_user_id === me.id);
      const open = agreed.filter((row) => row.status === 'open' && isParty(row, call));
      const resolved = own.filter((row) => row.status !== 'open');
      const page =
        sent.status === 'resolved'
          ? pageOf(
              resolved.sort((a, b) => b.updated_at.localeCompare(a.updated_at)),
              sent.page,
              PAGE_SIZE,
            )
          : pageOf(
              open.sort((a, b) => (a.due_date ?? '9999').localeCompare(b.due_date ?? '9999')),
              1,
              Infinity,
            );
      return {
        commitments: page.rows.map((row) => commitmentRecord(row, call)),
        stats: {
          done: own.filter((row) => row.status === 'done').length,
          missed: own.filter((row) => row.status === 'missed').length,
          total: own.length,
        },
        due_today_count: open.filter((row) => row.due_date && row.due_date.slice(0, 10) <= today).length,
        current_page: page.current_page,
        last_page: page.last_page,
      };
    },
  },

  'POST commitments': {
    for: 'staff',
    answer(call) {
      const { records, me, clock } = call;
      // The read fields come last and replace the defaults. An empty description stands in when
      // none was sent, so that its reader still runs and can refuse it. A status sent along is
      // blanked before reading.
      const row: CommitmentRow = {
        id: nextId(records.commitments),
        status: 'open',
        due_date: null,
        made_by_company_user_id: me.id,
        made_to_company_user_id: null,
        project_id: null,
        client_id: null,
        task_id: null,
        source_message_id: null,
        updated_at: serverTime(clock.now()),
        ...readFields(readersFor(call), { description: '', ...call.sent, status: undefined }),
      } as CommitmentRow;
      records.commitments.push(row);
      return { commitment: commitmentRecord(row as Agreed, call) };
    },
  },

  // Who got a promise can say that it was kept. Its words and its day are up to who gave it.
  'PUT commitments/<id>': {
    for: 'staff',
    answer(call) {
      const row = findCommitment(call);
      const fields = readFields(readersFor(call), call.sent);
      // Apart from the status, any field that was sent makes this a change of the promise itself,
      // which the receiver may not make. A body with only a status passes for both parties.
      const { status: _status, ...words } = fields;
      if (Object.keys(words).length > 0) refuseOthers(row, call);
      return { commitment: commitmentRecord(changeCommitment(row, fields, call), call) };
    },
  },

  'DELETE commitments/<id>': {
    for: 'staff',
    answer(call) {
      const { records } = call;
      const row = findCommitment(call);
      refuseOthers(row, call);
      // Compares the objects themselves, so row has to be the one held in the records and not a
      // copy.
      records.commitments = records.commitments.filter((other) => other !== row);
      return {};
    },
  },

  // What was done for a promise that goes on another day.
  'POST commitments/<id>/progress': {
    for: 'staff',
    answer(call) {
      const row = findCommitment(call);
      refuseOthers(row, call);
      const { note, next_step, next_date } = readFields({ note: line, next_step: line, next_date: day }, call.sent);
      // A next step alone is not enough; it needs a note or a date beside it.
      if (!note && !next_date) throw new Refusal(422, 'Say what you did, or when you go on.');
      const entry = {
        note: note ?? '',
        next_step: next_step ?? '',
        next_date: next_date ?? null,
        logged_at: serverTime(call.clock.now()),
      };
      // A new list is built, since a row may have no progress yet. The answer does not show the
      // entry, because commitmentRecord leaves progress out.
      const progress = [...(row.progress ?? []), entry];
      return { commitment: commitmentRecord(changeCommitment(row, { progress }, call), call) };
    },
  },

  'POST commitments/<id>/promote': {
    for: 'staff',
    answer(call) {
      const { me } = call;
      const row = findCommitment(call);
      refuseOthers(row, call);
      // Promoting twice gives the same task, as long as the person can still see it. If they
      // cannot, a new task is made and its id replaces the old one.
      const known = row.task_id && visibleTask(row.task_id, call);
      if (known) return { task: taskRecord(known, call) };
      // The task is made from the promise and not from the body of this request, so sent is
      // replaced as a whole. A description with no plain text left gets a stock title.
      const task = createTask({
        ...call,
        sent: {
          id: randomUUID(),
          title: commitmentPlainText(row.description) || 'Commitment',
          project_id: row.project_id,
          due_date: row.due_date,
          users: [me.id],
        },
      });
      // Linked only after the task exists, so a refusal by createTask leaves the promise
      // unchanged.
      changeCommitment(row, { task_id: task.id }, call);
      return { task: taskRecord(task, call) };
    },
  },
};

/** Somebody else may have written down a promise to which the person has not said yes. */
const isAgreed = (row: CommitmentRow): row is Agreed => row.status !== 'proposed' && row.status !== 'declined';

/**
 * A promise made to nobody has null here, which matches no person.
 */
const isParty = (row: CommitmentRow, { me }: Pick<Call, 'me'>) =>
  [row.made_by_company_user_id, row.made_to_company_user_id].includes(me.id);

/**
 * An outsider gets the same answer as for an id that does not exist, and so does a party while the
 * promise is only proposed. The id in the path is text, hence the comparison as text.
 */
function findCommitment(call: Call): Agreed {
  const { records, path } = call;
  return found(
    records.commitments.filter(isAgreed).find((row) => String(row.id) === path.id && isParty(row, call)),
    'Commitment',
  );
}

function refuseOthers(row: CommitmentRow, { me }: Call): void {
  if (row.made_by_company_user_id !== me.id) throw new Refusal(403, 'Only who promised this can change it.');
}

/**
 * The resolved list is sorted by updated_at, so a change to a kept or missed promise moves it to
 * the top there.
 */
function changeCommitment(row: Agreed, fields: Partial<CommitmentRow>, { records, clock }: Call): Agreed {
  return change(records.commitments, row, { ...fields, updated_at: serverTime(clock.now()) }) as Agreed;
}

/**
 * Built anew for each call, because the colleagues, clients, projects and tasks that may be named
 * depend on who asks.
 */
function readersFor(call: Call) {
  const { records, me } = call;
  const known =
    <Id extends string | number>(what: string, rows: readonly { readonly id: Id }[]) =>
    (value: unknown): Id => {
      // Compares as text but returns the id of the row, so "3" from a form is stored as the number
      // 3.
      const row = rows.find(({ id }) => String(id) === String(value));
      if (!row) throw new Unreadable(`There is no such ${what}.`);
      return row.id;
    };
  const ofCompany = (row: { readonly company_id: number }) => row.company_id === me.company_id;
  return {
    description: (value: unknown) => {
      // This reader only decides whether anything was said; what is stored comes from text below.
      if (!line(value)) throw new Unreadable('Say what you commit to.');
      return required(text(value)).trim();
    },
    status: oneOf('open', 'done', 'missed'),
    due_date: (value: unknown) => {
      const date = day(value);
      // Keeps a time that stands at the very end: "2026-03-06 17:00:00" stays whole, while
      // "2026-03-06" or a value that ends in Z gives the day alone.
      const [time] = /\d\d:\d\d:\d\d$/.exec(String(value ?? '')) ?? [];
      return date && time ? `${date} ${time}` : date;
    },
    made_to_company_user_id: orNone(known('colleague', records.companyUsers.filter(ofCompany))),
    project_id: orNone(known('project', visibleProjects(call))),
    client_id: orNone(known('client', records.clients.filter(ofCompany))),
    task_id: orNone((value) => {
      if (isEmpty(value) || !visibleTask(value, call)) throw new Unreadable('There is no such task.');
      return String(value);
    }),
  };
}

/** A promise as answers carry it, with what it names as far as the person sees that. */
export function commitmentRecord(
  { source_message_id: _source, progress: _progress, ...row }: Agreed,
  call: Pick<Call, 'records' | 'me'>,
): Commitment {
  const { companyUsers, users, clients } = call.records;
  const maker = companyUsers.find(({ id }) => id === row.made_by_company_user_id);
  const other = companyUsers.find(({ id }) => id === row.made_to_company_user_id);
  // The other party may not see the project or the task of a promise. Then project or task is null
  // in the answer, though the row's own project_id and task_id are still in it.
  const project = visibleProjects(call).find(({ id }) => id === row.project_id);
  const projectClient = clients.find(({ id }) => id === project?.client_id);
  const client = clients.find(({ id }) => id === row.client_id);
  const task = visibleTasks(call).find(({ id }) => id === row.task_id);
  return {
    ...row,
    made_by: maker ? { id: maker.id, name: maker.name } : null,
    made_to: other
      ? {
          id: other.id,
          name: other.name,
          color: other.color,
          image_url: users.find(({ id }) => id === other.user_id)!.image_url,
        }
      : null,
    project: project
      ? {
          id: project.id,
          name: project.name,
          acronym: project.acronym,
          client_name: projectClient?.name ?? null,
          client_color: projectClient?.color ?? null,
          color: project.color,
        }
      : null,
    client: client ? { id: client.id, name: client.name } : null,
    task: task ? { id: task.id, title: task.title } : null,
  };
}
