/*
 * Draws the projects page in a browser twice, over a small store and over a large one, and counts
 * the rows drawn for one changed task and for one key press in the search field. Each run of
 * `measure` answers the page's requests itself, mounts, waits until the page is at rest, counts
 * and unmounts. The second run starts only when the first has ended, because both use the same
 * root element, address and `window.fetch`. The two results are left together on
 * `window.benchResult`.
 */
import '#app/styles/index.css';
import { createRoot } from 'react-dom/client';
import { BrowserRouter } from 'react-router';
import ProjectsPage from '#app/projects/page.tsx';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { me, people, statuses } from '#testing/samples/agency.ts';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleTaskUser } from '#testing/samples/task.ts';
import { makeTask, rowsDrawnBy } from './drawnRows.ts';
import { nextFrame, typeInto } from './typeInto.ts';
import { whenSettled } from './whenSettled.ts';

const FEW = { projects: 50, tasks: 50, files: 50 };
const MANY = { projects: 300, tasks: 3000, files: 2000 };
/** Of the task that changes: in view. */
const PLACE = 1;

/** Opens the last of so many projects, with so many tasks and files. */
async function measure(count: typeof FEW) {
  const projects = upTo(count.projects, (at) =>
    sampleProject({ id: `p${at}`, name: `Project ${at}`, acronym: `P${at}` }),
  );
  const project = {
    ...projects.at(-1)!,
    files: upTo(count.files, (id) => sampleResource({ id, name: `${id}.pdf`, is_featured: true })),
  };
  const tasks = upTo(count.tasks, (at) => makeTask(at, `Task ${at}`, project.id));
  const answer = { ...sampleProjectTasks(tasks), project, task_users: [] };
  // It has to be in place before the render, since the mounted page asks through it. Only the
  // address of the last project, `p49` of 50, gets the full answer; other requests get an empty
  // object.
  window.fetch = async (url) => Response.json(String(url).includes(`/load-projects/${project.id}`) ? answer : {});

  history.replaceState(null, '', `?id=${project.id}`);
  const taskUsers = tasks.map(({ id: task_id }, id) => sampleTaskUser({ id, task_id }));
  const store = createAppStore({ userData: me, company_users: people, statusLists: statuses, projects, taskUsers });
  const root = createRoot(document.getElementById('root')!);
  root.render(
    <BrowserRouter>
      <StoreProvider store={store}>
        <ProjectsPage />
      </StoreProvider>
    </BrowserRouter>,
  );
  while (!document.body.textContent.includes(`(Showing ${count.tasks} of`)) await nextFrame();
  await whenSettled();
  // Those of the answer don't notice when they are drawn.
  const rowsOfTasks = await rowsDrawnBy(() => store.setItem('tasks', tasks));
  // The same tasks are written once more just to test the counter. Had it seen no row here, low
  // counts further down would prove nothing.
  if (rowsOfTasks === 0) throw new Error('Rows were drawn unnoticed.');
  const rowsInPage = document.querySelectorAll('li, [data-index]').length;

  const changed = makeTask(PLACE, 'Changed', project.id);
  // `with` copies the array and replaces index 1 alone, so the other 49 or 2999 tasks stay the
  // same objects and give their rows no new task to draw.
  const rowsOfChange = await rowsDrawnBy(() => store.setItemFn('tasks', (before) => before.with(PLACE, changed)));
  if (!document.body.textContent.includes('Changed')) throw new Error('The change is not in the page.');
  const field = document.querySelector<HTMLInputElement>('input[aria-label="Search"]')!;
  const rowsOfKeyPress = await rowsDrawnBy(() => typeInto(field, 'P'));
  if (field.value !== 'P') throw new Error('Nothing was typed.');
  root.unmount();
  return { rowsInPage, rowsOfChange, rowsOfKeyPress };
}

const upTo = <Row,>(count: number, make: (at: number) => Row) => Array.from({ length: count }, (_, at) => make(at));

const few = await measure(FEW);
Object.assign(window, { benchResult: { few, many: await measure(MANY) } });
