import { act, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { afterEach, expect, test, vi } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import type { Refusal } from '../forms/refusal.ts';
import { TextField } from '../forms/TextField.tsx';
import { FormAction } from './FormAction.tsx';
import { FormDialog } from './FormDialog.tsx';
import { FormTabs } from './FormTabs.tsx';

const save = vi.fn<() => Promise<Refusal | void>>();
const remove = vi.fn<() => Promise<Refusal | void>>();
const onClose = vi.fn();
afterEach(async () => {
  vi.clearAllMocks();
  await act(async () => clearPersonalState()); // closes the questions that are open
});

function ClientDialog({ start, isWaiting }: { readonly start?: string; readonly isWaiting?: boolean }) {
  const [fields, setFields] = useState({ name: '', city: '' });
  const field = (name: keyof typeof fields, label: string) => (
    <TextField
      name={name}
      label={label}
      value={fields[name]}
      onChange={(text) => setFields({ ...fields, [name]: text })}
    />
  );
  const tabs = [
    { title: 'Client', content: field('name', 'Name') },
    { title: 'Address', content: field('city', 'City'), isWaiting },
  ];
  return (
    <FormDialog
      title="New Client"
      isChanged={fields.name + fields.city !== ''}
      onClose={onClose}
      save={save}
      foot={<FormAction work={remove}>Delete</FormAction>}
    >
      <FormTabs label="Parts" tabs={tabs} start={start} />
    </FormDialog>
  );
}

const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));
const input = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
const describedBy = (field: HTMLElement) =>
  document.getElementById(field.getAttribute('aria-describedby')!)?.textContent;

test('saves once at a time; a refusal keeps all that was typed and leads to the field at fault', async () => {
  let answer: (refusal?: Refusal) => void = () => {};
  save.mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  render(<ClientDialog />);
  await userEvent.click(screen.getByRole('tab', { name: 'Address' }));
  await userEvent.type(input('City'), 'Kiel');
  await userEvent.click(screen.getByRole('tab', { name: 'Client' }));
  await userEvent.type(input('Name'), 'Lee{Enter}{Enter}');
  await press('Delete');
  expect([save.mock.calls.length, remove.mock.calls.length]).toEqual([1, 0]);

  const refusal = { message: 'Nothing was saved.', errors: { city: ['Unknown city.'] } };
  await act(async () => answer(refusal));
  expect(screen.getByRole('alert').textContent).toBe('Nothing was saved.');
  expect(document.activeElement).toBe(input('City'));
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('Address');
  expect(describedBy(input('City'))).toBe('Unknown city.');
  expect([input('Name').value, input('City').value]).toEqual(['Lee', 'Kiel']);
  await userEvent.type(input('City'), '!');
  expect(input('City').getAttribute('aria-invalid')).toBe('false');
  await press('Save');
  await act(async () => answer(refusal));
  expect(describedBy(input('City'))).toBe('Unknown city.');

  await press('Save');
  await act(async () => answer());
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a part that waits is built when it is opened, and stays', async () => {
  const { unmount } = render(<ClientDialog isWaiting />);
  expect(screen.queryByLabelText('City')).toBeNull();
  await userEvent.click(screen.getByRole('tab', { name: 'Address' }));
  await userEvent.type(input('City'), 'Kiel');
  await userEvent.click(screen.getByRole('tab', { name: 'Client' }));
  expect(input('City').value).toBe('Kiel');
  unmount();
  render(<ClientDialog isWaiting start="Address" />);
  expect(screen.getByRole('tab', { selected: true }).textContent).toBe('Address');
  expect(input('City').value).toBe('');
});

test('a refused field of a part that was never opened is led to', async () => {
  save.mockResolvedValue({ errors: { city: 'Name a city.' } });
  render(<ClientDialog isWaiting />);
  await press('Save');
  expect(document.activeElement).toBe(input('City'));
  expect(describedBy(input('City'))).toBe('Name a city.');
});

test.each([
  ['again while it loads', false],
  ['twice with a finger', true],
])('who presses "Next" %s does not press what comes in its place', async (_, isTap) => {
  function Steps() {
    const [isLast, setIsLast] = useState(false);
    const next = async () => {
      await remove();
      setIsLast(true);
    };
    const main = isLast ? { save, saveLabel: 'Create all', savesOnEnter: false } : { save: next, saveLabel: 'Next' };
    return (
      <FormDialog title="Steps" isChanged={false} onClose={onClose} {...main}>
        {null}
      </FormDialog>
    );
  }
  const now = vi.spyOn(performance, 'now').mockReturnValue(5000);
  let answer = () => {};
  remove.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  render(<Steps />);
  const pressNext = () => fireEvent.pointerDown(screen.getByRole('button', { name: 'Next' }), { pointerType: 'touch' });
  if (isTap) pressNext();
  await press('Next');
  if (!isTap) pressNext();
  await act(async () => answer());
  await press('Create all');
  expect(save).not.toHaveBeenCalled();
  now.mockReturnValue(6001);
  await press('Create all');
  expect(save).toHaveBeenCalledOnce();
});

test.each(['Try again', 'Save'])('after a refusal "%s" is meant, however soon it is pressed', async (retry) => {
  vi.spyOn(performance, 'now').mockReturnValue(5000);
  let refuse: (refusal: Refusal) => void;
  save.mockImplementationOnce(() => new Promise((resolve) => (refuse = resolve)));
  render(
    <FormDialog title="Steps" isChanged={false} onClose={onClose} save={save} savesOnEnter={false} canRetry>
      {null}
    </FormDialog>,
  );
  await press('Save');
  fireEvent.pointerDown(screen.getByRole('button', { name: 'Save' }));
  await act(async () => refuse!({ message: 'Too busy.' }));
  await press(retry);
  expect(save).toHaveBeenCalledTimes(2);
});

test('a key still held when its button goes does not press the one that gets the focus', async () => {
  function LastEntry() {
    const [isThere, setIsThere] = useState(true);
    return (
      <FormDialog title="Entries" isChanged={false} onClose={onClose} cancelLabel="Done">
        {isThere && <FormAction work={async () => setIsThere(false)}>Delete</FormAction>}
      </FormDialog>
    );
  }
  render(<LastEntry />);
  screen.getByRole('button', { name: 'Delete' }).focus();
  await userEvent.keyboard('{Enter>5/}');
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Done' }));
  expect(onClose).not.toHaveBeenCalled();
});

test('a key still held when the dialog closes does not open it again', async () => {
  function Page() {
    const [isOpen, setIsOpen] = useState(false);
    return (
      <>
        <button type="button" onClick={() => setIsOpen(true)}>
          Add
        </button>
        {isOpen && (
          <FormDialog title="New" isChanged={false} onClose={onClose} save={async () => setIsOpen(false)}>
            <input aria-label="Name" />
          </FormDialog>
        )}
      </>
    );
  }
  render(<Page />);
  await press('Add');
  input('Name').focus();
  await userEvent.keyboard('{Enter>5/}');
  expect(screen.queryByRole('dialog')).toBeNull();
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Add' }));
  await userEvent.keyboard('{Enter}');
  screen.getByRole('dialog');
});

test('what breaks on the way is told as well', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  remove.mockRejectedValue(new Error('Broken'));
  render(<ClientDialog />);
  await press('Delete');
  expect(screen.getByRole('alert').textContent).toBe("This couldn't be saved. Try again.");
  expect(log).toHaveBeenCalledOnce();
});

test.each([
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['a click beside it', () => userEvent.click(screen.getByRole('dialog').parentElement!.parentElement!)],
  ['its close mark', () => press('Close')],
  ['"Cancel"', () => press('Cancel')],
])('%s asks before something typed is lost, and only then', async (_, leave) => {
  render(<ClientDialog />);
  await leave();
  expect(onClose).toHaveBeenCalledOnce();

  await userEvent.type(input('Name'), 'Lee');
  await leave();
  await press('Keep editing');
  expect(onClose).toHaveBeenCalledOnce();
  expect(input('Name').value).toBe('Lee');
  await leave();
  await press('Discard changes');
  expect(onClose).toHaveBeenCalledTimes(2);
});

test('the window closes unasked unless something typed would be lost', async () => {
  const isHeld = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const { unmount } = render(<ClientDialog />);
  expect(isHeld()).toBe(false);
  await userEvent.type(input('Name'), 'Lee');
  expect(isHeld()).toBe(true);
  unmount();
  expect(isHeld()).toBe(false);
});

test('a save that leads to another page is not asked about', async () => {
  function NewInvoice() {
    const navigate = useNavigate();
    const [isOpen, setIsOpen] = useState(true);
    const [text, setText] = useState('');
    const create = async () => {
      await save();
      setIsOpen(false);
      void navigate('/invoice/1');
    };
    return (
      isOpen && (
        <FormDialog title="New Invoice" isChanged={text !== ''} onClose={onClose} save={create}>
          <TextField name="title" label="Title" value={text} onChange={setText} />
        </FormDialog>
      )
    );
  }
  let answer = () => {};
  save.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  renderInApp(<NewInvoice />);
  await userEvent.type(input('Title'), 'Lamps{Enter}');
  await act(async () => answer());
  expect(address()).toBe('/invoice/1');
  expect(screen.queryByRole('alertdialog')).toBeNull();
});
