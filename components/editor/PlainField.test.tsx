/*
 * Pastes a picture into the plain field before the editor is there, then gives the same field
 * another `chatStatus`: the hint, which stays the same element, must no longer speak of pictures
 * that wait.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { PlainField } from './PlainField.tsx';

test('a picture that waits for the editor belongs to the text into which it was pasted, not to that of the next room', () => {
  const draw = (room: string) => <PlainField value="" chatStatus={room} placeholder="Message" hasFailed={false} />;
  const page = render(draw('own'));
  const files = [new File(['1'], 'a.png', { type: 'image/png' })];
  fireEvent.paste(screen.getByRole('textbox'), { clipboardData: { files, getData: () => '' } });
  const hint = screen.getByRole('status');
  expect(hint.textContent).toContain('Pictures wait for it.');
  page.rerender(draw('client'));
  expect(hint.textContent).not.toContain('Pictures');
});
