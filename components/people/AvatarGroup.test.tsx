import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { AvatarGroup } from './AvatarGroup.tsx';

test.each([
  [[1], true, ['1']],
  [[1, 2], true, ['1', '2']],
  [[1, 2, 2, 3], true, ['1', '2', '3']],
  [[1, 2, 3, 4], true, ['1', '2', '+2']],
  [[1, 2, 3, 4, 5, 6, 7, 8, 9, 10], true, ['1', '2', '+8']],
  [[1, 2, 3, 4], false, ['1', '2', '3', '4']],
])('of the people %j (reduced: %s) it shows %j', (ids, reduce, shown) => {
  render(<AvatarGroup users={ids.map((id) => ({ id, name: `${id}` }))} reduce={reduce} />);
  expect(screen.getAllByRole('img').map((avatar) => avatar.textContent)).toEqual(shown);
});

const users = [
  { id: 1, name: 'Mara', isOwner: true },
  { id: 2, name: 'Theo' },
];

test('a click names the person, and the chosen one and the owner are told apart', async () => {
  const onItemClick = vi.fn();
  render(<AvatarGroup users={users} selectedId="2" onItemClick={onItemClick} />);
  await userEvent.click(screen.getByRole('button', { name: 'Owner: Mara' }));
  await userEvent.click(screen.getByRole('button', { name: 'Theo', pressed: true }));
  expect(onItemClick.mock.calls).toEqual([[1], [2]]);
});

test('without tooltips above all, the stylesheet draws the text that the caller gives', () => {
  const getTooltip = (user: { name: string }, flags: object) => `${user.name} ${JSON.stringify(flags)}`;
  render(<AvatarGroup users={users} selectedId={2} getTooltip={getTooltip} portalTooltip={false} />);
  expect(screen.getAllByRole('img').map((picture) => picture.parentElement!.dataset.title)).toEqual([
    'Mara {"isSelected":false,"isOwner":true}',
    'Theo {"isSelected":true,"isOwner":false}',
  ]);
});

test('the place of somebody who was taken away stays empty until that is over, and a second press there does nothing', async () => {
  let end = () => {};
  function Team() {
    const [team, setTeam] = useState(['Mara', 'Theo', 'Ines', 'June'].map((name, id) => ({ id, name })));
    const remove = (id: number) => {
      setTeam((now) => now.filter((one) => one.id !== id));
      return new Promise<void>((resolve) => (end = resolve));
    };
    return <AvatarGroup users={team} reduce={false} removeOnClick onItemClick={remove} />;
  }
  const { container } = render(<Team />);
  const row = () => [...container.firstElementChild!.children].map((place) => place.textContent);
  await userEvent.click(container.firstElementChild!.children[1]!);
  const endFirst = end;
  expect(row()).toEqual(['M', '', 'I', 'J']);
  await userEvent.click(container.firstElementChild!.children[1]!);
  await userEvent.click(container.firstElementChild!.children[2]!);
  expect(row()).toEqual(['M', '', '', 'J']);
  await act(async () => endFirst());
  expect(row()).toEqual(['M', '', '', 'J']);
  await act(async () => end());
  expect(row()).toEqual(['M', 'J']);
});
