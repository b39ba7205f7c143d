/*
 * Drives a form of two fields by keyboard, as a person would, with a submit handler whose promise
 * the test settles itself. That way the locked state while sending, the return after a refusal and
 * the lasting lock after "done" can each be looked at in turn.
 */
import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import { EntryField } from './EntryField.tsx';
import { EntryForm } from './EntryForm.tsx';

function renderForm(onSubmit: (typed: (field: string) => string) => Promise<FieldErrors | 'done'>) {
  render(
    <EntryForm title="Join" action="Join" onSubmit={onSubmit}>
      <EntryField label="Email" name="email" isFocused />
      <EntryField label="Password" name="password" type="password" required />
    </EntryForm>,
  );
  return { email: screen.getByLabelText('Email'), password: screen.getByLabelText('Password') };
}

test('Enter sends the form once; a refusal keeps what was typed and leads to the first field at fault', async () => {
  let answer: (outcome: FieldErrors | 'done') => void = () => {};
  // Each call puts its own resolve into `answer`, so `answer` always settles the latest
  // submission.
  const onSubmit = vi.fn(() => new Promise<FieldErrors | 'done'>((resolve) => void (answer = resolve)));
  const { email, password } = renderForm(onSubmit);
  await userEvent.type(email, 'ann');
  // The second Enter arrives while the first submission is still pending, and must not cause
  // another.
  await userEvent.type(password, 'secret{Enter}{Enter}');
  expect(screen.getByRole('button', { name: 'Join' }).getAttribute('aria-busy')).toBe('true');

  // The form has no field named token, so that message goes to the notice; of the two for email,
  // the first is shown.
  answer({ token: ['Run out'], email: ['Unknown address', 'Too short'] });
  const message = await screen.findByText('Unknown address');
  expect(screen.getByRole('alert').textContent).toBe('Run out'); // no field of that name
  expect(document.activeElement).toBe(email);
  expect(email.getAttribute('aria-describedby')).toBe(message.id);
  expect(email).toHaveProperty('value', 'ann');
  expect(onSubmit).toHaveBeenCalledOnce();

  // Works only because the refusal unlocked the form and moved the focus to the email field.
  await userEvent.keyboard('{Enter}');
  answer('done');
  await userEvent.keyboard('{Enter}'); // the next page is on its way
  expect(onSubmit).toHaveBeenCalledTimes(2);
});

test('a form that lacks what it needs is not sent', async () => {
  const onSubmit = vi.fn(async () => 'done' as const);
  const { password } = renderForm(onSubmit);
  // The email field has the focus from the start and is not required, so the password alone is
  // missing.
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(password));
  expect(password.getAttribute('aria-invalid')).toBe('true');
  expect(onSubmit).not.toHaveBeenCalled();
});
