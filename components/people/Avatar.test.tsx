import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { Avatar } from './Avatar.tsx';

vi.mock('#core/settings.ts', () => ({ settings: { API_BASE: 'https://api.example.test' } }));

test.each([
  ['/files/7/mara.png', 'https://api.example.test/files/7/mara.png'],
  ['https://cdn.example.test/mara.png', 'https://cdn.example.test/mara.png'],
  ['data:image/png;base64,AA', 'data:image/png;base64,AA'],
])('the picture %s is fetched from %s', (imageUrl, src) => {
  render(<Avatar name="Mara Lindqvist" imageUrl={imageUrl} />);
  expect(screen.getByRole('img', { name: 'Mara Lindqvist' }).getAttribute('src')).toBe(src);
});

test('a picture that fails gives way to the initials for good', () => {
  const { rerender } = render(<Avatar name="Mara Lindqvist" imageUrl="/gone.png" />);
  fireEvent.error(screen.getByRole('img'));
  rerender(<Avatar name="Mara Lindqvist" imageUrl="/new.png" />);
  expect(screen.getByRole('img', { name: 'Mara Lindqvist' }).textContent).toBe('ML');
});

test('it shows whose it is while the pointer is over it, and takes clicks and keys', async () => {
  const user = userEvent.setup();
  const onClick = vi.fn();
  render(<Avatar name="Mara Lindqvist" title="Owner: Mara" onClick={onClick} />);
  const avatar = screen.getByRole('button', { name: 'Owner: Mara' });
  await user.hover(avatar);
  screen.getByRole('tooltip', { name: 'Owner: Mara' });

  await user.click(avatar);
  expect(screen.queryByRole('tooltip')).toBeNull();
  await user.keyboard('{Enter} ');
  expect(onClick).toHaveBeenCalledTimes(3);
});
