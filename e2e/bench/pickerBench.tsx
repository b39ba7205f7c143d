import { useState, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { projects as sampleProjects } from '#app/gallery/sample.ts';
import '#app/styles/index.css';
import { ClientPicker } from '#components/clients/ClientPicker.tsx';
import { MemberPicker } from '#components/people/MemberPicker.tsx';
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import { TaskTitleMentionsInput } from '#components/tasks/TaskTitleMentionsInput.tsx';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';

const FEW = 20;
const PRESSES = 40;
const ROUNDS = 5;
/** As somebody types and corrects; each leaves some of the names. */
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
        client_id: `${at % 40}`,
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
      const clients = names(count).map(
        (name, at) => ({ id: `${at}`, client_company_id: at, name, color: null, status: 'new' }) as const,
      );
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
async function compare(draw: (count: number) => ReactNode, many: number, trigger?: string): Promise<number> {
  const ratios: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    ratios.push((await typeInto(draw(many), trigger)) / (await typeInto(draw(FEW), trigger)));
  }
  return ratios.toSorted((a, b) => a - b)[Math.floor(ROUNDS / 2)]!;
}

/** Milliseconds that the key presses take, from the event to the finished layout. */
async function typeInto(picker: ReactNode, trigger = ''): Promise<number> {
  const root = createRoot(document.getElementById('root')!);
  flushSync(() => root.render(<StoreProvider store={createAppStore()}>{picker}</StoreProvider>));
  document.querySelector<HTMLElement>('[aria-expanded="false"]')?.click();
  await nextFrame();
  const field = document.querySelector('input')!;
  let taken = 0;
  for (let press = 0; press < PRESSES; press++) {
    const start = performance.now();
    setValue.call(field, trigger + TYPED[press % TYPED.length]);
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    await Promise.resolve(); // React draws at the end of the event
    document.body.getBoundingClientRect();
    taken += performance.now() - start;
    await new Promise((resolve) => setTimeout(resolve)); // for what React does afterwards
  }
  root.unmount();
  return taken;
}

/** React ignores what is written to the field's own property. */
const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;

function nextFrame(): Promise<unknown> {
  return new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
}

const ratios: Record<string, number> = {};
for (const [name, many, ...how] of PICKERS) ratios[`${many} ${name}`] = await compare(how[0], many, how[1]);
Object.assign(window, { benchResult: ratios });
