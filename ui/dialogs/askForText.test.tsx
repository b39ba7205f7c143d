import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test } from 'vitest';
import { askForText, type TextQuestion } from './askForText.tsx';

const QUESTION: TextQuestion = {
  title: 'Link',
  label: 'URL',
  value: 'https://a.test',
  findFault: (text) => (text.includes(' ') ? 'An address has no spaces.' : undefined),
};

async function ask() {
  let answered: Promise<string | undefined>;
  await act(async () => {
    answered = askForText(QUESTION);
  });
  return { answer: answered!, field: screen.getByLabelText<HTMLInputElement>('URL') };
}

test.each([
  ['typing replaces the first text, Enter answers', 'b.test{Enter}', 'b.test'],
  ['an emptied field is an answer, too', '{Delete}{Enter}', ''],
  ['Escape answers nothing', 'b.test{Escape}', undefined],
  ['a faulty text is told and can be mended', 'b test{Enter}{Backspace>5/}.test{Enter}', 'b.test'],
])('%s', async (_, keys, expected) => {
  render(<button type="button">Opener</button>);
  screen.getByRole('button').focus();
  const { answer, field } = await ask();
  expect(document.activeElement).toBe(field);
  await userEvent.keyboard(keys);
  expect(await answer).toBe(expected);
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('button'));
});

test('says what is wrong with a text', async () => {
  const { answer, field } = await ask();
  await userEvent.type(field, 'b test{Enter}');
  expect(screen.getByRole('alert').textContent).toBe('An address has no spaces.');
  expect(field.getAttribute('aria-invalid')).toBe('true');
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(await answer).toBeUndefined();
});
