import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ReactNode, useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { DropdownButton } from '../overlay/DropdownButton.tsx';
import { ToastArea } from '../toasts/ToastArea.tsx';
import { EditableCell } from './EditableCell.tsx';
import type { Refusal } from './refusal.ts';

const save = vi.fn<(rate: number, from?: number) => Promise<Refusal | undefined>>();
beforeEach(() => void save.mockReset().mockResolvedValue(undefined));

const readRate = (text: string) => Number(text.replace('$', '')) || undefined;

function Rate({ label }: { readonly label: string }) {
  const [rate, setRate] = useState(80);
  const keep = async (next: number) => {
    const refusal = await save(next);
    if (!refusal) setRate(next);
    return refusal;
  };
  return <EditableCell label={label} value={rate} text={`$${rate}`} read={readRate} save={keep} />;
}

function WithToasts({ children }: { readonly children: ReactNode }) {
  return (
    <>
      {children}
      <ToastArea />
    </>
  );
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
  let answer: (refusal: Refusal) => void;
  save.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const user = await open();
  await user.keyboard('100{Enter}5{Enter}{Escape}');
  expect(save.mock.calls).toEqual([[100]]);
  await act(async () => answer({ message: 'At most $90.' }));
  const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Rate' });
  expect([field.value, field.getAttribute('aria-invalid'), document.activeElement]).toEqual(['100', 'true', field]);
  expect(screen.getByRole('alert').textContent).toBe('At most $90.');

  const log = vi.spyOn(console, 'error').mockReturnValue();
  save.mockRejectedValueOnce(new Error('Broken'));
  await user.keyboard('{Enter}');
  expect(log).toHaveBeenCalledOnce();
  await user.keyboard('{Escape}');
  expect([save.mock.calls.length, focused()]).toEqual([2, 'Rate $80']);
});

test('a picker belongs to the cell that it was opened in', async () => {
  const user = userEvent.setup();
  const picker = (text: string, onText: (text: string) => void) => (
    <DropdownButton
      panelLabel="Rates"
      panel={(close) => (
        <>
          <p>Rates of this year</p>
          <input aria-label="Search" />
          <button onClick={() => (onText('90'), close())}>90</button>
        </>
      )}
    >
      {text}
    </DropdownButton>
  );
  render(
    <>
      <EditableCell label="Rate" value={80} text="80" read={Number} save={save}>
        {picker}
      </EditableCell>
      <button>Elsewhere</button>
    </>,
  );
  await user.click(screen.getByRole('button', { name: 'Rate 80' }));
  await user.keyboard('{Enter}');
  await user.click(screen.getByLabelText('Search'));
  await user.keyboard('9{Enter}');
  await user.click(screen.getByText('Rates of this year'));
  await user.keyboard('{Escape}');
  await user.click(screen.getByRole('combobox'));
  await user.click(screen.getByRole('button', { name: '90' }));
  expect(screen.getByRole('combobox').textContent).toBe('90');
  expect(save).not.toHaveBeenCalled();
  await user.click(screen.getByText('Elsewhere'));
  expect(save.mock.calls).toEqual([[90, 80]]);
});

test('a cell shows what it is given, an empty one its placeholder; what cannot be taken stays, with the reason', async () => {
  const user = userEvent.setup();
  const findError = (text: string) => (/^\d+$/.test(text) ? undefined : 'Enter a number like 80.');
  const rate = { label: 'Rate', placeholder: 'Set a rate', read: Number, findError, save };
  render(
    <>
      <EditableCell {...rate} value={80} text="80" content={<b>$80 an hour</b>} />
      <EditableCell {...rate} value={0} text="" />
    </>,
  );
  expect(screen.getByRole('button', { name: 'Rate 80' }).textContent).toBe('$80 an hour');
  const empty = screen.getByRole('button', { name: 'Rate Set a rate' });
  expect(empty.textContent).toBe('Set a rate');
  await user.click(empty);
  await user.keyboard('90,10{Enter}');
  const field = screen.getByPlaceholderText<HTMLInputElement>('Set a rate');
  expect([field.value, screen.getByRole('alert').textContent]).toEqual(['90,10', 'Enter a number like 80.']);
  await user.clear(field);
  await user.keyboard('90{Enter}');
  expect(save.mock.calls).toEqual([[90, 0]]);
});

test('what is typed is saved when a key leads to another page, and a refusal is told there', async () => {
  const user = userEvent.setup();
  save.mockResolvedValue({ message: 'At most $90.' });
  const { rerender } = render(<Rate label="Rate" />, { wrapper: WithToasts });
  await user.click(screen.getByRole('button'));
  await user.keyboard('100');
  rerender(<p>Home</p>);
  await screen.findByText('At most $90. You typed there: “100”');
  expect(save.mock.calls).toEqual([[100]]);
});

test('what somebody else has written meanwhile is replaced only by who has read it', async () => {
  const user = userEvent.setup();
  save.mockResolvedValue({ status: 422, message: 'This says “90” by now.', presentValue: 90 });
  const cell = <EditableCell label="Rate" value={80} text="80" read={Number} save={save} />;
  const { rerender } = render(cell, { wrapper: WithToasts });
  await user.click(screen.getByRole('button'));
  await user.keyboard('100{Enter}');
  await screen.findByText('This says “90” by now.');
  await user.keyboard('{Enter}');
  rerender(<p>Home</p>); // which is no answer to it, and asks nothing again
  await screen.findByText('This says “90” by now. You typed there: “100”');
  expect(save.mock.calls).toEqual([80, 90].map((from) => [100, from]));
});

test('Escape asks before whole sentences are lost', async () => {
  const user = userEvent.setup();
  const onType = vi.fn<(text: string) => void>();
  const notes = { label: 'Notes', value: 'Call', text: 'Call', read: (text: string) => text, onType };
  render(
    <EditableCell {...notes} save={async () => expect.unreachable()}>
      {(text, onText) => <textarea aria-label="Notes" value={text} onChange={({ target }) => onText(target.value)} />}
    </EditableCell>,
  );
  await user.click(screen.getByRole('button'));
  await user.keyboard(' Hugo{Escape}');
  await user.click(await screen.findByText('Keep editing'));
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('Call Hugo');
  await user.click(screen.getByRole('textbox'));
  await user.keyboard('{Escape}');
  await user.click(await screen.findByText('Discard changes'));
  await screen.findByRole('button', { name: 'Notes Call' });
  expect(onType).toHaveBeenLastCalledWith('Call');
});
