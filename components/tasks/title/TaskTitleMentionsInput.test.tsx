/*
 * Types into the title field through a small caller that holds the title in state, then checks
 * what text stands in the field and which picks the caller is told of. Keys go to the combobox as
 * from a real keyboard, so the field, the list of suggestions and the callbacks are tested
 * together.
 */
import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { TaskTitleMentionsInput } from './TaskTitleMentionsInput.tsx';

const PEOPLE = [
  { id: 2, name: 'Theo Okafor' },
  { id: 3, name: 'Thea Berg' },
];

function Title({ onPick }: { readonly onPick: (...told: readonly unknown[]) => void }) {
  const [title, setTitle] = useState('');
  const pick = (id: string | number, display: string) => onPick(id, display, title);
  return (
    <TaskTitleMentionsInput
      value={title}
      onChange={({ target }) => setTitle(target.value)}
      users={PEOPLE}
      onAddUser={pick}
      onAddPriority={pick}
    />
  );
}

test('a pick stands in the title as markup by the time its callback is called', async () => {
  const user = userEvent.setup();
  const onPick = vi.fn();
  renderInApp(<Title onPick={onPick} />);
  // Both people begin with "the", so ArrowDown is needed to reach Thea, the second.
  await user.type(screen.getByRole('combobox'), 'Ask @the{ArrowDown}{Enter} !cri{Tab}');
  expect(onPick.mock.calls).toEqual([
    [3, 'Thea Berg', 'Ask @[Thea Berg](3)'],
    ['high', 'Critical', 'Ask @[Thea Berg](3) @[Critical](high)'],
  ]);
  // The person keeps the "@" in front, the priority shows only its name.
  expect(screen.getByRole<HTMLInputElement>('combobox').value).toBe('Ask @Thea Berg Critical');
});

test('Escape closes the suggestions, and ";" is plain text where no client can be picked', async () => {
  const user = userEvent.setup();
  const onPick = vi.fn();
  renderInApp(<Title onPick={onPick} />);
  const field = screen.getByRole<HTMLInputElement>('combobox');
  await user.type(field, '@th');
  expect(screen.getAllByRole('option')).toHaveLength(2);
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('option')).toBeNull();
  await user.keyboard(' ;{Enter}');
  expect(field.value).toBe('@th ;');
  expect(onPick).not.toHaveBeenCalled();
});

// In ":D" the query is a single letter and in the others it is empty; `isMeant` refuses both for
// Enter.
test.each(['Great :D', 'Voici la liste :', 'Ask Ann @', 'Do it now !'])('Enter leaves "%s" as it is', async (words) => {
  const user = userEvent.setup();
  const onPick = vi.fn();
  renderInApp(<Title onPick={onPick} />, {
    state: { userData: sampleUserData(), projects: [sampleProject({ name: 'Dunes' })] },
  });
  const field = screen.getByRole<HTMLInputElement>('combobox');
  await user.type(field, words);
  // The list has to be open here, or Enter would leave the words alone for a trivial reason.
  expect(screen.queryAllByRole('option')).not.toHaveLength(0);
  await user.keyboard('{Enter}');
  expect(field.value).toBe(words);
  // Moving to an entry with the arrow makes it meant, even behind a bare "@".
  await user.type(field, ' @{ArrowDown}{Enter}');
  expect(onPick).toHaveBeenCalledOnce();
});
