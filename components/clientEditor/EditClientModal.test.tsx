/*
 * Drives the whole client dialog the way a person would, with the service modules mocked and the
 * store, drafts and dialogs left real. One variable plays the server: the mocked loading and
 * updating calls read and replace it, so a test that assigns to it in between acts as a colleague
 * who saved something meanwhile. Each test opens the dialog through one helper, presses and types,
 * and then looks at what was sent, what the store holds and whether the dialog asked to be closed.
 * Answers queued for one call are used up in order, so they have to be set before the press that
 * needs them.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Client } from '#core/records/client.ts';
import {
  deleteClient,
  getClientProjects,
  getClientSnapshot,
  loadAllClients,
  updateClient,
  updateClientUser,
} from '#core/services/clients.ts';
import { updateProject } from '#core/services/projects.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient, sampleClientUser } from '#testing/samples/client.ts';
import { textOnScreen } from '#testing/textOnScreen.ts';
import { type ClientTab, EditClientModal } from './EditClientModal.tsx';

// Without a factory, the functions of a module turn into mocks that return undefined, so a test
// has to give an answer to those it depends on.
vi.mock('#core/services/clients.ts');
vi.mock('#core/services/projects.ts');
// Plain functions instead of mocks: the reset after a test doesn't touch them, and the contracts
// tab gets an empty list in all tests.
vi.mock('#core/services/clientContracts.ts', () => ({
  getClientContracts: async () => ({ success: true, contracts: [] }),
}));
vi.mock('#core/services/mailConnections.ts', () => ({
  getMailConnections: async () => ({ success: true, connections: [] }),
}));

const THEO = sampleClientUser({ fullname: 'Theo Okafor' });

/** As the server has it. */
let stored: Client;
// Made anew for each test, because the update mock and the tests themselves assign to `stored`.
beforeEach(() => {
  // The accounting address has no dot after its @. Nobody edits it here, and the first test still
  // gets its update through with it in place.
  stored = sampleClient({ email: 'hello@kestrel.example', accounting_email: 'accounts@kestrel', users: [THEO] });
  // Reads `stored` when it is called, not when it is set up. A fixed answer would hide what a test
  // changes after opening.
  vi.mocked(loadAllClients).mockImplementation(async () => ({ success: true, clients: [stored] }));
  // A field that isn't among the changes falls back to what is stored, so sending a name alone
  // leaves the address as it is.
  vi.mocked(updateClient).mockImplementation(async (_, { name = stored.name, email = stored.email }) => {
    // Replaces the object instead of writing into it: the dialog keeps the client it was opened
    // with, and a difference to the newest one can be found.
    stored = { ...stored, name, email };
    return { success: true, clients: stored };
  });
  vi.mocked(getClientProjects).mockResolvedValue({
    success: true,
    projects: [{ id: 'p1', name: 'Trail finder', acronym: 'KES', status: 'open', client_id: 'c1' }],
  });
});
// Drafts and personal state live in modules, beyond the rendered tree. Left there, what one test
// typed could turn up in the next.
afterEach(async () => {
  vi.resetAllMocks();
  await act(async () => clearPersonalState());
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
});

/**
 * The dialog and the store start from the same object. What is assigned to `stored` later reaches
 * the dialog through the mocked services alone.
 */
function open(tab?: ClientTab) {
  const [onClose, onUpdated] = [vi.fn(), vi.fn()];
  const modal = <EditClientModal client={stored} tab={tab} onClose={onClose} onUpdated={onUpdated} />;
  const app = renderInApp(modal, { state: { clients: [stored] } });
  const press = (name: string | RegExp) => app.user.click(screen.getByRole('button', { name }));
  // An empty text just clears the field. Keys in braces, such as `{Enter}`, are pressed and not
  // typed.
  const write = async (label: string | RegExp, text: string) => {
    await app.user.clear(screen.getByLabelText(label));
    if (text) await app.user.type(screen.getByLabelText(label), text);
  };
  return { ...app, press, write, onClose, onUpdated };
}

// Four presses of "Update": the first stops at the empty name, the second at the comma in the
// address, the third at the colleague's address, and the fourth sends.
test('a field that a colleague has changed as well is told; an emptied name and a mistyped address are refused', async () => {
  const { press, write, store, onClose, onUpdated } = open();
  await write('Name', '');
  await press('Update');
  await screen.findByText('A client needs a name.');
  await write('Name', 'Kestrel');
  await write('Email', 'mine@kestrel,example');
  await press('Update');
  await screen.findByText('This is no e-mail address.');
  await write('Email', 'mine@kestrel.example');
  // Two fields change on the server, but the city was not typed here, so the e-mail is the one to
  // be told about.
  stored = { ...stored, email: 'theirs@kestrel.example', city: 'Pinefield' };
  await press('Update');
  await screen.findByText(/changed this to “theirs@kestrel.example”/);
  expect(updateClient).not.toHaveBeenCalled();
  // Pressing again after having been told means that one's own text is to win.
  await press('Update');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // The city isn't sent, though the opened client has an older one. It comes back with the
  // server's answer and so reaches the store.
  expect(vi.mocked(updateClient).mock.calls).toEqual([['c1', { name: 'Kestrel', email: 'mine@kestrel.example' }]]);
  expect(onUpdated).toHaveBeenCalledWith(stored);
  expect(store.now().clients).toMatchObject([{ name: 'Kestrel', city: 'Pinefield' }]);
});

test('somebody who was removed by mistake is back with their rate; a refused rate gives way', async () => {
  const { user, press, write, store, onClose } = open();
  // Holds for one call; the later rate gets its own answer.
  vi.mocked(updateClientUser).mockResolvedValueOnce({ success: false, status: 422, message: 'Too much.' });
  await write('Client rate of Theo Okafor', '999{Enter}');
  await screen.findByText('Too much.');
  // Taking somebody off is a change of the form that waits for "Update", while a rate is sent by
  // itself on Enter.
  await press('Remove Theo Okafor');
  expect(screen.queryByLabelText('Client rate of Theo Okafor')).toBeNull();
  await press('Cancel'); // nothing is saved yet
  await user.click(await screen.findByRole('button', { name: 'Keep editing' }));
  expect(onClose).not.toHaveBeenCalled();
  await press('Undo: Theo Okafor');
  const rate = await screen.findByLabelText<HTMLInputElement>('Client rate of Theo Okafor');
  // The refused 999 must not return with the person: the field shows the rate from before it.
  expect(rate.value).toBe('60.00');

  vi.mocked(updateClientUser).mockResolvedValueOnce({ success: true });
  await write('Client rate of Theo Okafor', '62.5{Enter}');
  await waitFor(() => expect(store.now().clients[0]!.users[0]!.pivot.default_user_rate).toBe(62.5));
  expect(updateClient).not.toHaveBeenCalled();
  // In both modes the field stays in the document, but inside an element meant for print.
  for (const mode of ['client', 'worker'] as const) {
    act(() => store.setItem('presentationMode', mode));
    expect(screen.getByLabelText('Client rate of Theo Okafor').closest('.print-only')).toBeTruthy();
  }
});

test('only an archived client can be deleted; a refusal says why, and one that is gone after a lost answer is deleted', async () => {
  const { user, press, store, onClose } = open();
  expect(screen.queryByText('Delete client')).toBeNull();
  // Changes the form alone. The button goes by the status chosen there, so nothing has to be saved
  // first.
  await user.selectOptions(screen.getByLabelText('Status'), 'Archived');
  // The button in the dialog's foot and the one in the question have the same words, so the second
  // is looked for inside the question.
  const remove = async () => {
    await press('Delete client');
    const question = await screen.findByRole('alertdialog', { name: 'Delete Kestrel Outdoor?' });
    await user.click(
      [...question.querySelectorAll('button')].find(({ textContent }) => textContent === 'Delete client')!,
    );
  };
  // Without a message of its own, a blocked answer gets the sentence about related items.
  vi.mocked(deleteClient).mockResolvedValueOnce({ success: false, status: 409, blocked: true, related: {} });
  await remove();
  await screen.findByText('This client has related items and cannot be deleted.');
  // No status at all stands for an answer that was lost: the client may be gone or not, so it
  // stays in the store.
  vi.mocked(deleteClient).mockResolvedValueOnce({ success: false });
  await remove();
  await screen.findByText(/does not answer/);
  expect(store.now().clients).toHaveLength(1);
  // Now the server doesn't know the client any more, which counts as deleted: the dialog closes
  // and the store drops it.
  vi.mocked(deleteClient).mockResolvedValueOnce({ success: false, status: 404, message: 'Not found.' });
  await remove();
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(store.now().clients).toEqual([]);
});

test('a closed project is opened again by "Undo"; its editor asks before a contract that is being written is lost', async () => {
  const { user, press, store, onClose } = open('projects');
  vi.mocked(updateProject).mockResolvedValue({ success: true } as Awaited<ReturnType<typeof updateProject>>);
  await user.click(await screen.findByRole('button', { name: 'Close Trail finder' }));
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  await screen.findByRole('button', { name: 'Close Trail finder' });
  // "Undo" is a second request with the status 'open', not a change on the screen alone.
  expect(vi.mocked(updateProject).mock.calls.map(([{ status }]) => status)).toEqual(['closed', 'open']);

  await user.click(screen.getByRole('tab', { name: 'Contracts' }));
  await press('Add Contract');
  await user.type(screen.getByPlaceholderText(/^Name this contract/), 'Care plan');
  await user.click(screen.getByRole('tab', { name: 'Projects' }));
  // Three ways out of the dialog, and the contract in the other tab has to stop each of them. The
  // last button of a name is pressed, as there may be several.
  for (const name of ['Edit Trail finder', 'Update', 'Cancel']) {
    await user.click(screen.getAllByRole('button', { name }).at(-1)!);
    await screen.findByText('Discard this new contract?');
    expect(onClose).not.toHaveBeenCalled();
    await user.keyboard('{Escape}');
    await waitFor(() => expect(screen.queryByText('Discard this new contract?')).toBeNull());
  }
  await press('Edit Trail finder');
  await press('Discard changes');
  // Exactly one close: the steps that were declined in the loop must not run later on.
  expect([onClose.mock.calls.length, store.now().editProjectId]).toEqual([1, 'p1']);
});

test('a snapshot that could not be loaded is asked for again, and hides amounts from workers', async () => {
  vi.mocked(getClientSnapshot).mockResolvedValueOnce({ success: false, status: 500, message: '' });
  const { press, store } = open('snapshot');
  await screen.findByRole('button', { name: 'Try again' });
  // The second answer, for "Try again". Its 4080.4 is shown as $4,080, without the cents.
  vi.mocked(getClientSnapshot).mockResolvedValueOnce({
    success: true,
    snapshot: {
      active_tasks: 34,
      overdue_tasks: 2,
      past_due_amount: 4080.4,
      past_due_count: 1,
      past_due_oldest_days: 12,
      unpaid_amount: 0,
      unpaid_count: 0,
      last_activity_at: null,
      days_since_activity: null,
    },
  });
  await press('Try again');
  const amount = await screen.findByText('$4,080');
  act(() => store.setItem('presentationMode', 'worker'));
  expect(textOnScreen(amount)).toBe('•••');
});
