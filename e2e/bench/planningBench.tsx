/*
 * Measures how many task rows render in three views of My Tasks when one task's title changes and
 * when a letter is typed into the commitment composer beside them. Each view is mounted with 100
 * tasks and then with 1000, on a fresh store and with requests answered from samples. Typing
 * concerns no task, so rows rendered by it are pure cost. The counts are put into
 * `window.benchResult` once the last view is through.
 */
import '#app/styles/index.css';
import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import { FeedTaskRow } from '#app/my-tasks/feed/FeedTaskRow.tsx';
import MyTasksPage from '#app/my-tasks/page.tsx';
import { PoolCard } from '#app/my-tasks/planner/pool/PoolCard.tsx';
import { CommitmentInput } from '#components/commitments/composer/CommitmentInput.tsx';
import { TaskListRow } from '#components/tasks/list/TaskListRow.tsx';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { me, people, projects, statuses } from '#testing/samples/agency.ts';
import { sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { rendersOf } from './rendersOf.ts';
import { nextFrame, typeInto } from './typeInto.ts';
import { whenSettled } from './whenSettled.ts';

const FEW = 100;
const MANY = 1000;
/** Of the task that changes: in view. */
const PLACE = 2;

/**
 * `Row` must be the component that the view at this address really draws; with another one the
 * count would be zero and look perfect.
 */
const VIEWS: Readonly<Record<string, { readonly Row: ComponentType<never>; readonly address: string }>> = {
  pool: { Row: PoolCard, address: '?view=board' },
  feed: { Row: FeedTaskRow, address: '?view=feed' },
  'All Tasks': { Row: TaskListRow, address: '?view=all' },
};

/** Opens a view with so many open tasks, beside the composer of commitments, and changes one of them. */
async function measure({ Row, address }: (typeof VIEWS)[string], count: number) {
  // Same due date for all, and the sample projects by turns, so both sizes differ in little but
  // their number.
  const tasks = Array.from({ length: count }, (_, at) =>
    sampleTask({
      id: `t${at}`,
      title: `Task ${at}`,
      project_id: projects[at % projects.length]!.id,
      due_date: '2020-01-01',
    }),
  );
  // Assigns each task to the signed-in person. Here `id` is the position, and one is added so that
  // ids start at 1.
  const task_users = tasks.map(({ id: task_id }, id) =>
    sampleTaskUser({ id: id + 1, task_id, company_user_id: me.companyUser.id }),
  );
  const found = { tasks, task_users, last_page: 1, total_count: count, blockers: [], plan: {}, blocks: {} };
  // Replaced before rendering, so the first requests already get the samples.
  window.fetch = async () => Response.json(found);
  localStorage.setItem('mt_bucket', 'all');
  // The page finds its view in the address, which therefore has to be set before it is mounted.
  history.replaceState(null, '', address);

  const store = createAppStore({
    userData: me,
    company_users: people,
    statusLists: statuses,
    projects,
    allowedFeatures: ['commitments'],
  });
  const root = createRoot(document.getElementById('root')!);
  root.render(
    <BrowserRouter>
      <StoreProvider store={store}>
        <CommitmentInput place="benchmark" />
        <MyTasksPage />
      </StoreProvider>
    </BrowserRouter>,
  );
  // The tasks come with an answer, so the page is empty at first; counting starts after they are
  // drawn and settled.
  while (!document.body.textContent.includes('Task 1')) await nextFrame();
  await whenSettled();
  const rowsInPage = document.querySelectorAll('li').length;

  // `with` copies the list and replaces the third task; the rest stay the same objects, so ideally
  // one row renders.
  const rowsOfChange = await rendersOf(Row, () =>
    store.setItemFn('tasks', (before) => before.with(PLACE, { ...before[PLACE]!, title: 'Changed' })),
  );
  // Without this check, a change that never reached the page would pass for a very cheap one.
  if (!document.body.textContent.includes('Changed')) throw new Error('The change is not in the page.');
  const field = document.querySelector<HTMLInputElement>('[placeholder^="Type commitment"]')!;
  const rowsOfKeyPress = await rendersOf(Row, () => typeInto(field, 'P'));
  if (field.value !== 'P') throw new Error('Nothing was typed.');
  // Leaves the root element empty for the next view.
  root.unmount();
  return { rowsInPage, rowsOfChange, rowsOfKeyPress };
}

const benchResult: Record<string, object> = {};
for (const [name, view] of Object.entries(VIEWS)) {
  benchResult[name] = { few: await measure(view, FEW), many: await measure(view, MANY) };
}
Object.assign(window, { benchResult });
