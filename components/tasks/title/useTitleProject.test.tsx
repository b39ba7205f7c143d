/*
 * Runs the hook in a bare caller that holds a title and a project id, and checks when a code in
 * the title chooses a project and disappears from the text. `openTitle` wraps it in what a person
 * does: type, paste, undo, leave the field, choose by hand. Changes enter through `onChange` and
 * come back through `onType` into the caller's state, so the steps of a test build on one another
 * and their order matters.
 */
import { act, renderHook } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { useTitleProject } from './useTitleProject.ts';

/**
 * The client's id defaults to its name; the fifth argument tells apart clients that share a name.
 */
const project = (
  id: string,
  acronym: string,
  name: string,
  client_name: string | null = null,
  client = client_name,
) => ({
  ...{ id, acronym, name, client_name, client_id: client },
});
/**
 * "K" is also how "KES" and "Kestrel" begin, so ":K" has to find the shop by its whole acronym.
 */
const PROJECTS = [
  project('trail', 'KES', 'Trail Finder', 'Kestrel Tours'),
  project('shop', 'K', 'Shop'),
  project('acr', 'ACR', 'Sign-in'),
];

function openTitle(first = '', chosen?: string) {
  const { result, rerender } = renderHook((projects: typeof PROJECTS = PROJECTS) => {
    const [title, setTitle] = useState(first);
    const [id, setId] = useState(chosen);
    const typing = useTitleProject(title, {
      projects,
      project: projects.find((one) => one.id === id),
      onType(text, choice) {
        // Without a choice the project stays as it is; a choice without a project clears it.
        setTitle(text);
        if (choice) setId(choice.project?.id);
      },
    });
    return { title, id, setTitle, setId, ...typing };
  });
  const change = (value: string, isFromHistory = false) =>
    act(() => result.current.onChange({ target: { value }, isFromHistory }));
  // `now` gives the project's id first, then the title.
  return {
    now: () => [result.current.id, result.current.title],
    paste: change,
    // Sends one change per letter, so the hook sees the titles in between. The place is kept as
    // the text behind it, since the title may get shorter on the way when a code is taken out; a
    // fixed index would then be wrong.
    type: (letters: string, at = result.current.title.length) => {
      const behind = result.current.title.slice(at);
      for (const letter of letters) {
        change(result.current.title.slice(0, result.current.title.length - behind.length) + letter + behind);
      }
    },
    goBack: (value: string) => change(value, true),
    leave: () => act(() => result.current.onBlur()),
    choose: (id: string) => act(() => result.current.setId(id)),
    setProjects: (projects: typeof PROJECTS) => rerender(projects),
    setTitle: (title: string) => act(() => result.current.setTitle(title)),
  };
}

test.each<readonly [string, string | undefined, string]>([
  ['ACR: Fix login', 'acr', 'Fix login'],
  ['Fix login :acr ', 'acr', 'Fix login '],
  [':ACR Fix login', 'acr', 'Fix login'],
  ['Fix :ACR login', 'acr', 'Fix login'],
  ['Fix :trail login', 'trail', 'Fix login'],
  ['Fix :kestrel login', 'trail', 'Fix login'],
  ['NEW: fix :K now', 'shop', 'NEW: fix now'],
  ...[
    'see tag:trail in the books',
    'Trail: open until six',
    'http://a.b/c:acr e',
    'Fix :tra login',
    'Great :T ',
    'Fix login :ACR',
    'ratio 3:4 ',
    'Re: invoice :) ',
    'Fix：ACR login',
  ].map((text) => [text, undefined, text] as const),
])('"%s" names project %s and becomes "%s", typed or pasted', (text, id, title) => {
  // The texts that name nothing each miss one condition: no blank before the colon ("tag:trail"),
  // none behind the code ("login :ACR"), a first word that is a name and not an acronym
  // ("Trail:"), or only part of a word (":tra").
  const [typed, pasted] = [openTitle(), openTitle()];
  typed.type(text);
  pasted.paste(text);
  expect([typed.now(), pasted.now()]).toEqual([
    [id, title],
    [id, title],
  ]);
});

test('a first word replaces no project that is chosen; a code does', () => {
  const title = openTitle('', 'shop');
  title.type('ACR: Fix ');
  expect(title.now()).toEqual(['shop', 'ACR: Fix ']);
  title.type(':KES ');
  expect(title.now()).toEqual(['trail', 'ACR: Fix ']);
});

test('a word that fits projects of several clients names none, or the one that is chosen', () => {
  // Acronym, name and client name are the same; only the client's id differs, so the words alone
  // can't decide.
  const shared = [project('a', 'WEB', 'Website', 'Alder', '1'), project('b', 'WEB', 'Website', 'Alder', '2')];
  for (const [text, chosen] of [
    ['Fix :website now', undefined],
    ['WEB: fix ', undefined],
    ['Fix :WEB now', 'b'],
  ] as const) {
    const title = openTitle('', chosen);
    title.setProjects(shared);
    title.type(text);
    expect(title.now()).toEqual([chosen, chosen ? 'Fix now' : text]);
  }
});

test('a code is taken once it is whole: by the next letter elsewhere, or when the field is left', () => {
  for (const go of ['leave', 'type'] as const) {
    const title = openTitle('Fix login');
    // The caret still stands right behind ":KES", so the code might go on, although a blank
    // already follows it.
    title.type(' :KES', 'Fix'.length);
    expect(title.now()).toEqual([undefined, 'Fix :KES login']);
    // `leave` ignores the letter; `type` puts it at the end, which moves the caret away from the
    // code.
    title[go]('s');
    expect(title.now()).toEqual(['trail', go === 'type' ? 'Fix logins' : 'Fix login']);
  }
});

test('whoever takes the removal of a code back, or types it again, means the text', () => {
  const title = openTitle('', 'shop');
  title.type('See :trail ');
  expect(title.now()).toEqual(['trail', 'See ']);
  title.goBack('See :trail ');
  // Undo brings back the project along with the text, and redo takes both forward again.
  expect(title.now()).toEqual(['shop', 'See :trail ']);
  title.goBack('See ');
  expect(title.now()).toEqual(['trail', 'See ']);
  title.goBack('See :trail ');
  // More typing and leaving the field would take out a fresh code; this one stays, as it was
  // brought back on purpose.
  title.type('map');
  title.leave();
  expect(title.now()).toEqual(['shop', 'See :trail map']);

  const other = openTitle();
  other.type('See :ACR ');
  expect(other.now()).toEqual(['acr', 'See ']);
  // The same code a second time is kept as text, while the project it chose before remains.
  other.type(':ACR now');
  expect(other.now()).toEqual(['acr', 'See :ACR now']);
});

test('a project chosen by hand stays when a code comes back, and gives way to one that is typed', () => {
  const title = openTitle();
  title.type('Fix :ACR ');
  // Choosing by hand comes after the code was taken, so undoing the text must not undo the choice.
  title.choose('shop');
  title.goBack('Fix :ACR ');
  expect(title.now()).toEqual(['shop', 'Fix :ACR ']);
  title.goBack('Fix ');
  title.type(':ACR ');
  expect(title.now()).toEqual(['acr', 'Fix ']);
});

test('a code waits for the projects of a fresh page; one that no project has by then is text', () => {
  const title = openTitle();
  // An empty list stands for projects that haven't loaded. The code waits in the title and is
  // taken when they arrive, without another key.
  title.setProjects([]);
  title.type('Fix :ACR login');
  expect(title.now()).toEqual([undefined, 'Fix :ACR login']);
  title.setProjects(PROJECTS);
  expect(title.now()).toEqual(['acr', 'Fix login']);
  // Here projects are known and none is called NEW, so the code is settled as text; the project
  // added afterwards doesn't claim it, even when the field is left.
  title.type(' :NEW ');
  title.setProjects([...PROJECTS, project('new', 'NEW', 'Map')]);
  title.type('now');
  title.leave();
  expect(title.now()).toEqual(['acr', 'Fix login :NEW now']);
});

test('a title that comes back from a draft is text, and the next one begins anew', () => {
  const title = openTitle('', 'shop');
  // Goes past `onChange`, as a title set from outside does, so its code counts as text that was
  // there already.
  title.setTitle('See :ACR for it');
  title.leave();
  title.type('s');
  expect(title.now()).toEqual(['shop', 'See :ACR for its']);
  // Emptying the title forgets which codes were text, whether the caller does it or the person.
  // The first round starts from the draft, the later ones from a title whose code was taken, and
  // ":ACR" works again in all three.
  for (const empty of [title.setTitle, title.setTitle, title.paste]) {
    empty('');
    title.type('See :ACR ');
    expect(title.now()).toEqual(['acr', 'See ']);
  }
});
