import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { EditableCell } from './EditableCell.tsx';

const save = vi.fn<(rate: number) => Promise<boolean>>();
beforeEach(() => void save.mockReset().mockResolvedValue(true));

const readRate = (text: string) => Number(text.replace('$', '')) || undefined;

function Rate({ label }: { readonly label: string }) {
  const [rate, setRate] = useState(80);
  const keep = async (next: number) => {
    const isSaved = await save(next);
    if (isSaved) setRate(next);
    return isSaved;
  };
  return <EditableCell label={label} value={rate} text={`$${rate}`} read={readRate} save={keep} />;
}

async function open() {
  const user = userEvent.setup();
  render(
    <>
      <Rate label="Rate" />
      <Rate label="Next rate" />
      <button>Elsewhere</button>
    </>,
  );
  await user.tab();
  await user.keyboard('{Enter}');
  return user;
}

const focused = () => document.activeElement!.getAttribute('aria-label');

test.each([
  ['100{Enter}', [100], 'Rate $100'],
  ['{Enter}', [], 'Rate $80'],
  ['$80.00{Enter}', [], 'Rate $80'],
  ['soon{Enter}', [], 'Rate $80'],
  ['100{Escape}', [], 'Rate $80'],
])('the keys "%s" save %j, and the focus stays on the cell', async (keys, saved, expected) => {
  const user = await open();
  await user.keyboard(keys);
  expect(save.mock.calls.flat()).toEqual(saved);
  expect(focused()).toBe(expected);
});

test('Tab saves and leads into the next cell, a press elsewhere saves and leads there', async () => {
  const user = await open();
  await user.keyboard('100{Tab}');
  expect(focused()).toBe('Next rate');
  await user.keyboard('90');
  await user.click(screen.getByText('Elsewhere'));
  expect(save.mock.calls.flat()).toEqual([100, 90]);
  screen.getByRole('button', { name: 'Rate $100' });
  screen.getByRole('button', { name: 'Next rate $90' });
  expect(document.activeElement!.textContent).toBe('Elsewhere');
});

test('one save at a time; a refused text stays, to be tried again or to be given up', async () => {
  let answer: (isSaved: boolean) => void;
  save.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const user = await open();
  await user.keyboard('100{Enter}5{Enter}{Escape}');
  expect(save.mock.calls).toEqual([[100]]);
  await act(async () => answer(false));
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Rate' });
  expect([field.value, field.getAttribute('aria-invalid'), document.activeElement]).toEqual(['100', 'true', field]);

  const log = vi.spyOn(console, 'error').mockReturnValue();
  save.mockRejectedValueOnce(new Error('Broken'));
  await user.keyboard('{Enter}');
  expect(log).toHaveBeenCalledOnce();
  await user.keyboard('{Escape}');
  expect([save.mock.calls.length, focused()]).toEqual([2, 'Rate $80']);
});
