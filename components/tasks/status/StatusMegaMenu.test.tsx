/*
 * Drives the status menu as a person would, mostly by keyboard: opening, moving, typing to find,
 * picking and closing. A small stateful wrapper feeds each pick back in as the current status, so
 * a later opening starts from the earlier choice. The tests judge by where the focus is, since
 * that is what the menu moves.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { sampleStatus } from '#testing/samples/task.ts';
import { StatusMegaMenu } from './StatusMegaMenu.tsx';

/**
 * Makes three columns of unequal length, with two rows in the first and one in each of the others,
 * so that sideways moves have to deal with a missing row.
 */
const WORKFLOW = [
  sampleStatus({ value: 'Open', bucket: 'planning' }),
  sampleStatus({ value: 'Estimated', bucket: 'planning' }),
  sampleStatus({ value: 'Doing', bucket: 'doing' }),
  sampleStatus({ value: 'Done', bucket: 'done' }),
];

function Task({ isDeleted = false }: { readonly isDeleted?: boolean }) {
  // An empty status is shown as "Open", the first of the workflow, which the first test relies on.
  const [status, setStatus] = useState('');
  return <StatusMegaMenu status={status} statusLists={WORKFLOW} onSelect={setStatus} disabled={isDeleted} />;
}

test('the keyboard alone opens the workflow at the current status, finds another and picks it', async () => {
  const user = userEvent.setup();
  render(<Task />);
  await user.tab();
  await user.keyboard('{Enter}');
  expect(screen.getByRole('option', { selected: true }).textContent).toBe('Open');
  expect(document.activeElement!.textContent).toBe('Open');

  const reached = [];
  // Right from Estimated, the second row, lands on Doing because that column has only one. Up from
  // there runs back to Estimated, the end of the column before. Both presses to the left stay put,
  // as no column lies there.
  for (const key of ['ArrowDown', 'ArrowRight', 'ArrowUp', 'ArrowLeft', 'ArrowLeft', 'ArrowDown', 'ArrowDown']) {
    await user.keyboard(`{${key}}`);
    // The first child is the title alone; the whole text would also hold the "next" mark of a
    // suggested step.
    reached.push(document.activeElement!.firstChild!.textContent);
  }
  expect(reached).toEqual(['Estimated', 'Doing', 'Estimated', 'Estimated', 'Estimated', 'Doing', 'Done']);

  await user.keyboard('{Enter}');
  expect(screen.queryByRole('listbox')).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Status: Done' }));

  // Doing and Done both begin with "d", so two presses from Done come round to it again.
  await user.keyboard('{Enter}dd'); // each "d" leads to the next one
  expect(document.activeElement!.firstChild!.textContent).toBe('Done');
  await user.keyboard('{Escape}{Enter}est{Enter}');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Status: Estimated' }));
});

test('the suggested step says in its tooltip what is to be done', async () => {
  const user = userEvent.setup();
  render(<Task />);
  await user.click(screen.getByRole('button'));
  await user.hover(screen.getByText('Estimated'));
  expect(screen.getByRole('tooltip').textContent).toBe('Suggested next step');
});

test('the status of a deleted task cannot be changed', () => {
  render(<Task isDeleted />);
  // The text of the whole page is compared, so neither the chip's title nor a menu may be left
  // beside the word.
  expect(document.body.textContent).toBe('Deleted');
  expect(screen.queryByRole('button')).toBeNull();
});
