import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { FileThumbnail } from './FileThumbnail.tsx';

const site = { name: 'Site', type: 'link', filename: 'https://a.test/' };
const trap = { name: 'Trap', type: 'link', filename: 'javascript:alert(1)' };
const board = { name: 'Board', type: 'asana', url: 'https://board.test/1' };

test.each([{ name: 'a.pdf' }, site])('a press on $name opens it, and nothing around it', async (file) => {
  const onClickItem = vi.fn();
  const onAround = vi.fn();
  render(
    <div role="presentation" onClick={onAround} onKeyDown={onAround}>
      <FileThumbnail file={file} index={3} onClickItem={onClickItem} />
    </div>,
  );
  const tile = screen.getByRole('button', { name: file.name });
  await userEvent.click(tile);
  await userEvent.type(tile, '{Enter}', { skipClick: true });
  expect(onClickItem.mock.calls).toEqual([[3], [3]]);
  expect(onAround).not.toHaveBeenCalled();
});

test('links that no viewer shows open apart from our window, and only when their address is safe', () => {
  render(
    <>
      <FileThumbnail file={site} />
      <FileThumbnail file={trap} />
      <FileThumbnail file={board} onClickItem={() => expect.fail('Boards open by themselves')} />
    </>,
  );
  const links = screen.getAllByRole('link');
  expect(links.map((link) => ['href', 'target', 'rel'].map((name) => link.getAttribute(name)))).toEqual([
    ['https://a.test/', '_blank', 'noopener noreferrer'],
    ['https://board.test/1', '_blank', 'noopener noreferrer'],
  ]);
  const opensLinkAround = fireEvent.click(screen.getByRole('img', { name: 'Trap' }));
  expect(opensLinkAround).toBe(false);
});
