/*
 * Reviews the last seven days of the person asking, as figures or as a short standup text. Both
 * routes draw on `lastWeek`, so their numbers agree; the text for the team and for clients also
 * uses `underWay` for what is still open. The audience sent picks the writer, which returns
 * paragraphs that the route joins.
 */
import { type Call, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { isDone } from '../company/statuses.ts';
import { dueDay } from '../tasks/dueDay.ts';
import type { TaskRow } from '../tasks/taskRecords.ts';
import { projectOf } from '../tasks/taskRooms.ts';
import { isOn, visibleTasks } from '../tasks/tasks.ts';
import { hoursOf, toHours } from '../time/timerTerms.ts';

const WEEK = 7 * 86_400_000;

/** The last seven days of the person who asks. */
export const weekReview: Routes = {
  'GET me/weekly-summary': {
    for: 'staff',
    answer(call) {
      const { closed, hours, projects } = lastWeek(call);
      // The projects come sorted by time, so the first is the top one. If even that has no hours,
      // nothing was logged on any of them and the answer is null.
      const [top] = projects;
      return {
        tasks_closed_count: closed.length,
        tasks_closed: closed.map((task) => {
          const { project } = projectOf(task, call.records);
          return {
            id: task.id,
            title: task.title,
            project_acronym: project?.acronym ?? null,
            project_name: project?.name ?? null,
          };
        }),
        hours_logged: hours,
        projects_touched_count: projects.length,
        top_project: top && top.hours > 0 ? top : null,
      };
    },
  },

  // Plain sentences, in the words of those who are to read them.
  'POST me/weekly-standup': {
    for: 'staff',
    answer(call) {
      const write = AUDIENCES[String(call.sent.audience)];
      // A missing audience becomes the text "undefined", finds no writer and is refused like an
      // unknown one.
      if (!write) throw invalid({ audience: ['Choose for whom it is.'] });
      // Sections without lines are empty strings; dropping them here avoids headings with nothing
      // below and doubled gaps.
      return { standup: write(call).filter(Boolean).join('\n\n') };
    },
  },
};

const AUDIENCES: Readonly<Record<string, (call: Call) => readonly string[]>> = {
  team(call) {
    const { closed, hours } = lastWeek(call);
    const { doing, waiting } = underWay(call);
    return [
      section('Done', closed.map(titleOf)),
      section('In progress', doing.map(titleOf)),
      section('Waiting', waiting),
      `${hours} hours logged.`,
    ];
  },
  client(call) {
    const { closed } = lastWeek(call);
    const { doing } = underWay(call);
    // Clients see the tasks with a due day. Only when none has one does the section fall back to
    // the titles of everything in progress.
    const next = doing.filter((task) => dueDay(task)).map((task) => `${task.title}, due ${dueDay(task)}`);
    return [
      'Here is where we stand this week.',
      section('Finished', closed.map(titleOf)),
      section('Next', next.length > 0 ? next : doing.map(titleOf)),
      'Tell us if anything should come first.',
    ];
  },
  investors(call) {
    const { closed, hours, projects } = lastWeek(call);
    // Already ordered by time, so the first two names are those with the most.
    const names = projects.map(({ name }) => name);
    return [
      `${count(closed.length, 'task')} finished and ${hours} hours of work on ${count(projects.length, 'project')} in the last seven days.`,
      names.length > 0 ? `Most of the time went into ${names.slice(0, 2).join(' and ')}.` : '',
    ];
  },
};

const titleOf = ({ title }: TaskRow) => title;
const count = (number: number, what: string) => `${number} ${what}${number === 1 ? '' : 's'}`;
const section = (title: string, lines: readonly string[]) =>
  lines.length > 0 ? [`${title}:`, ...lines.map((text) => `- ${text}`)].join('\n') : '';

/** What the person finished and worked on; the projects with the most time first. */
function lastWeek(call: Call) {
  const { records, me, clock } = call;
  // Brought into the server's text format, because the stored times are compared with it as
  // strings.
  const start = serverTime(new Date(clock.now().getTime() - WEEK));
  // A task counts by its last change of status: it must lie in the week, and the task must be done
  // now. One without such a time compares as empty and stays out.
  const closed = visibleTasks(call).filter(
    (task) => (task.changed_status_at ?? '') >= start && isDone(task, records) && isOn(task, me.id, records),
  );
  const timers = records.timers.filter((timer) => timer.company_user_id === me.id && timer.report_at >= start);
  // Projects of finished tasks start at zero seconds, so they count as touched even without a
  // timer. One task finished in A and an hour logged in B make two projects, with B first.
  const seconds = new Map(closed.map((task) => [task.project_id, 0]));
  for (const { project_id, duration } of timers) seconds.set(project_id, (seconds.get(project_id) ?? 0) + duration);
  const projects = [...seconds]
    .flatMap(([id, time]) => {
      // Time without a known project is left out of this list but still counts in the hours below,
      // so the projects may add up to less than the total.
      const project = records.projects.find((row) => row.id === id);
      return project ? [{ name: project.name, hours: toHours(time) }] : [];
    })
    .sort((a, b) => b.hours - a.hours);
  return { closed, hours: hoursOf(timers), projects };
}

function underWay(call: Call) {
  const { records, me } = call;
  const own = visibleTasks(call).filter((task) => !isDone(task, records) && isOn(task, me.id, records));
  // Any reply ends the wait here, even one marked as not answering, unlike in the owner's summary.
  const waits = records.taskBlockers.filter((row) => !row.reply_received_at);
  const waiting = own.flatMap((task) => {
    // Only the first open wait of a task is named, so a task gives one line however many people it
    // waits for.
    const row = waits.find(({ task_id }) => task_id === task.id);
    const name = records.companyUsers.find(({ id }) => id === row?.blocker_user_id)?.name ?? 'the client';
    return row ? [`${task.title}: for ${name}`] : [];
  });
  // The two lists may overlap: a task in progress that waits for somebody is in both.
  return { doing: own.filter(({ status }) => ['in-progress', 'reopened'].includes(status)), waiting };
}
