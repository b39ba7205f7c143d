/*
 * Draws a list of tasks below the row that adds a new one, for 50 tasks and then for 5000, and
 * counts the rows drawn for one changed task and for one typed letter. `Page` selects the tasks
 * from the store, so a write there reaches the list without a new render from the root. The runs
 * share the root element and follow each other, and their results are left together on
 * `window.benchResult`.
 */
import '#app/styles/index.css';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { QuickAddTaskRow } from '#components/tasks/create/QuickAddTaskRow.tsx';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { useSelect } from '#core/store/useAppContext.ts';
import { me, people, projects, statuses, tags } from '#testing/samples/agency.ts';
import { sampleTaskUser } from '#testing/samples/task.ts';
import { drawn, makeTask, rowsDrawnBy } from './drawnRows.ts';
import { nextFrame, typeInto } from './typeInto.ts';
import { whenSettled } from './whenSettled.ts';

const FEW = 50;
const MANY = 5000;
/** Of the task that changes: in view. */
const PLACE = 3;

function Page() {
  // Hands on the stored array itself. A copy made here would be another array each time the
  // selector runs, even when no task has changed.
  const tasks = useSelect('tasks', (stored) => stored);
  return (
    <>
      <QuickAddTaskRow showProjectSelector />
      <TaskList tasks={tasks} />
    </>
  );
}

/** Draws a list of so many tasks, and changes one of them. */
async function measure(count: number) {
  const tasks = Array.from({ length: count }, (_, at) => makeTask(at, `Task ${at}`));
  const taskUsers = tasks.map(({ id: task_id }, at) => sampleTaskUser({ id: at, task_id }));
  const store = createAppStore({
    userData: me,
    company_users: people,
    projects,
    tags,
    statusLists: statuses,
    tasks,
    taskUsers,
  });
  const root = createRoot(document.getElementById('root')!);
  flushSync(() =>
    root.render(
      <MemoryRouter>
        <StoreProvider store={store}>
          <Page />
        </StoreProvider>
      </MemoryRouter>,
    ),
  );
  await nextFrame();
  await whenSettled();
  const rowsInPage = document.querySelectorAll('li').length;
  // Each `li` in the page should have been noticed when it was drawn. With fewer noticed than
  // present, the counts below would come out too low.
  if (drawn.size < rowsInPage) throw new Error('Rows were drawn unnoticed.');

  const changed = makeTask(PLACE, 'Changed');
  const rowsOfChange = await rowsDrawnBy(() => store.setItemFn('tasks', (before) => before.with(PLACE, changed)));
  // A low count is worth something only if the new title has really reached the page.
  if (!document.body.textContent.includes('Changed')) throw new Error('The change is not in the page.');
  const field = document.querySelector<HTMLInputElement | HTMLTextAreaElement>('[aria-label="New task"]')!;
  const rowsOfKeyPress = await rowsDrawnBy(() => typeInto(field, 'P'));
  if (field.value !== 'P') throw new Error('Nothing was typed.');
  root.unmount();
  return { rowsInPage, rowsOfChange, rowsOfKeyPress };
}

const few = await measure(FEW);
Object.assign(window, { benchResult: { few, many: await measure(MANY) } });
