import '#app/styles/index.css';
import { useState, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { ClientPicker } from '#components/clients/ClientPicker.tsx';
import { MemberPicker } from '#components/people/MemberPicker.tsx';
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import { TaskTitleMentionsInput } from '#components/tasks/title/TaskTitleMentionsInput.tsx';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { projects as sampleProjects } from '#testing/samples/agency.ts';
import { nextFrame, typeInto } from './typeInto.ts';

const FEW = 20;
const WARM_UP = 8;
const ROUNDS = 24;
/** What stands in the field after each key press of a round, as somebody types and corrects; each leaves some of the names. */
const TYPED = ['e', 'er', 'e', '', 'o', 'on', 'o', ''];

const WORDS = ['Winter', 'Harbour', 'Clinic', 'Garden', 'Portal', 'Season', 'Monitor', 'Atelier', 'Ferry', 'Bridge'];
const names = (count: number) =>
  Array.from({ length: count }, (_, at) => `${WORDS[at % 10]} ${WORDS[Math.floor(at / 10) % 10]} ${at}`);

/** What there may be many of, the picker that offers so many, and what is typed to open it if it isn't a click. */
const PICKERS: readonly (readonly [
  name: string,
  many: number,
  draw: (count: number) => ReactNode,
  trigger?: string,
])[] = [
  [
    'projects',
    2000,
    (count) => {
      const projects = names(count).map((name, at) => ({
        id: `${at}`,
        name,
        acronym: null,
        client_id: `${Math.floor(at / 5)}`,
        client_name: WORDS[at % 10]!,
        client_color: null,
      }));
      return <ProjectPickerButton projects={projects} onSelect={nothing} />;
    },
  ],
  [
    'clients',
    2000,
    (count) => {
      const clients = names(count).map((name, at) => ({ id: `${at}`, name, color: null, status: 'new' }) as const);
      return <ClientPicker clients={clients} onSelect={nothing} onCreate={nothing} />;
    },
  ],
  [
    'people',
    300,
    (count) => {
      const people = names(count).map((name, id) => ({ id, name }));
      const users = { 'Project Users': people.slice(0, 10), 'Other Users': people.slice(10) };
      return <MemberPicker users={users} visible setVisible={nothing} onSelectItem={nothing} />;
    },
  ],
  [
    'projects in a title',
    2000,
    (count) => {
      const projects = names(count).map((name, at) => ({ ...sampleProjects[at % 8]!, id: `${at}`, name }));
      return (
        <StoreProvider store={createAppStore({ projects })}>
          <Title />
        </StoreProvider>
      );
    },
    ':',
  ],
];

function Title() {
  const [title, setTitle] = useState('');
  return <TaskTitleMentionsInput value={title} onChange={({ target }) => setTitle(target.value)} />;
}

function nothing(): void {}

/** How many times as long a key press takes with many entries as with few. */
async function compare(draw: (count: number) => ReactNode, many: number, trigger = ''): Promise<number> {
  const root = createRoot(document.getElementById('root')!);
  flushSync(() =>
    root.render(
      [FEW, many].map((count) => (
        <StoreProvider key={count} store={createAppStore()}>
          {draw(count)}
        </StoreProvider>
      )),
    ),
  );
  for (const closed of document.querySelectorAll<HTMLElement>('[aria-expanded="false"]')) closed.click();
  await nextFrame();
  const [fewField, manyField] = document.querySelectorAll('input');

  // By turns, so that whatever else the machine does slows both; the middle one, for what slowed one of them alone.
  const ratios: number[] = [];
  for (let round = -WARM_UP; round < ROUNDS; round++) {
    const few = await timeRound(fewField!, trigger);
    const ratio = (await timeRound(manyField!, trigger)) / few;
    if (round >= 0) ratios.push(ratio);
  }
  if (document.querySelectorAll('[role="listbox"]').length !== 2) throw new Error('The two lists are not open.');
  root.unmount();
  return ratios.toSorted((a, b) => a - b)[ROUNDS / 2]!;
}

/** Milliseconds that a round of key presses takes, from the first event to the last finished layout. */
async function timeRound(field: HTMLInputElement, trigger: string): Promise<number> {
  await nextFrame(); // for what the presses before have left to do
  const start = performance.now();
  for (const text of TYPED) {
    typeInto(field, trigger + text);
    await Promise.resolve(); // React draws at the end of the event
    document.body.getBoundingClientRect();
  }
  return performance.now() - start;
}

const ratios: Record<string, number> = {};
for (const [name, many, draw, trigger] of PICKERS) ratios[`${many} ${name}`] = await compare(draw, many, trigger);
Object.assign(window, { benchResult: ratios });
