/*
 * Drives the text question by keyboard in a rendered dialog, up to the value its promise resolves
 * to. The shared `save` refuses a text with a space at the field and accepts others, so the keys
 * alone pick the outcome. `ask` opens the dialog and hands back the pending answer, awaited only
 * after the keys are sent.
 */
import { act, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import type { Refusal } from '../forms/refusal.ts';
import { askForText } from './askForText.tsx';

const save = vi.fn(async (text: string): Promise<Refusal | void> => {
  if (text.includes(' ')) return { errors: { text: 'An address has no spaces.' } };
});

async function ask() {
  let answered: Promise<string | undefined>;
  await act(async () => {
    answered = askForText({ title: 'Link', label: 'URL', value: 'https://a.test', save });
  });
  // Wrapped in an object: an async function returning the bare promise would wait for an answer
  // that needs later keys.
  return { answer: answered!, field: screen.getByLabelText<HTMLInputElement>('URL') };
}

// In the last case five Backspaces cut 'b test' to 'b', and '.test' completes it; a refused text
// selected anew would be lost to the first one.
test.each([
  ['typing replaces the first text, Enter saves', ['b.test{Enter}'], 'b.test'],
  ['an emptied field is an answer, too', ['{Delete}{Enter}'], ''],
  ['Escape answers nothing', ['{Escape}'], undefined],
  ['a refused text can be mended', ['b test{Enter}', '{Backspace>5/}.test{Enter}'], 'b.test'],
])('%s', async (_, keys, expected) => {
  render(<button type="button">Opener</button>);
  screen.getByRole('button').focus();
  const { answer, field } = await ask();
  for (const part of keys) {
    await waitFor(() => expect(document.activeElement).toBe(field));
    await userEvent.keyboard(part);
  }
  expect(await answer).toBe(expected);
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('button'));
});

test('stays open until the text is saved, and loses none of it by Escape', async () => {
  // Holds for one call: the second Enter reaches the usual `save`, which accepts 'b.test'.
  save.mockResolvedValueOnce({ message: 'The server is away.' });
  const { answer, field } = await ask();
  await userEvent.keyboard('b.test{Enter}');
  expect(screen.getByRole('alert').textContent).toBe('The server is away.');
  await userEvent.keyboard('{Escape}');
  await userEvent.click(screen.getByRole('button', { name: 'Keep editing' }));
  expect(field.value).toBe('b.test');
  await userEvent.type(field, '{Enter}');
  expect(await answer).toBe('b.test');
});
