/*
 * Drives the whole dialog as a person would, with the server replaced by mocked services and a
 * real store behind it. Most tests open the dialog, wait for getTimer to fill the form, type or
 * press something, and then look at what saveTimer or deleteTimer was sent and which callbacks
 * ran. Changes from elsewhere come in through the store while the form is open, which is how the
 * merging of typed and newer values is checked.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ChatPanelProps } from '#components/chat/panel/chatPanelProps.ts';
import { Requests } from '#core/api/Requests.ts';
import type { Invoice } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { getProjectContracts } from '#core/services/projectContracts.ts';
import { getTimerMessages } from '#core/services/timerMessages.ts';
import { checkTimerDelete, deleteTimer, getTimer, getTimerHistory, saveTimer } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { clients } from '#testing/samples/agency.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleInvoice } from '#testing/samples/invoice.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleTimer, savedTimer } from '#testing/samples/timer.ts';
import { EditTimerModal } from './EditTimerModal.tsx';

// Writes each tab as one line of text with its people and first message, so that a test can tell
// what the panel was given without drawing the real one.
vi.mock('#components/chat/panel/ChatPanel.tsx', () => ({
  ChatPanel: ({ tabs }: ChatPanelProps) =>
    tabs.map(({ users, messages }) => `To ${users.map(({ name }) => name).join()}: ${messages[0]?.message}`),
}));
vi.mock('#core/services/timerMessages.ts', () => ({ getTimerMessages: vi.fn() }));
vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: async () => ({ success: true, tasks: [] }) }));
vi.mock('#core/services/projectContracts.ts', () => ({ getProjectContracts: vi.fn() }));
// The dialog is tested with the real module, even where a general setup mocks it.
vi.unmock('#core/timers/newestTimer.ts');
vi.mock('#core/services/timers.ts', () => ({
  checkTimerDelete: vi.fn(),
  deleteTimer: vi.fn(),
  getTimer: vi.fn(),
  getTimerHistory: vi.fn(),
  saveTimer: vi.fn(),
}));

const FAILED = { success: false } as const;
/**
 * The server's copy, and the base for nearly all cases: it runs with an hour already counted, and
 * its rate of 100 differs from the contract's 120, so that choosing the contract raises the
 * question.
 */
const timer = sampleTimer({
  id: 7,
  status: 'running',
  duration: 3600,
  notes: 'Pins',
  project_id: 'p1',
  client_rate: 100,
  report_at: '2024-03-01 17:00:00',
});
const contract = sampleContract({ id: 5, name: 'Care plan', type: 'hourly', rate: 120 });

beforeEach(() => {
  // Also drops the answers that tests have set, so the usual ones must be given after it. The two
  // services for deleting get none here; a test that presses "Delete" brings its own.
  vi.resetAllMocks();
  // Answers with the id that was asked for, so that the dialog can also be switched to another
  // timer.
  vi.mocked(getTimer).mockImplementation(async (id) => ({ success: true, ...timer, id }));
  vi.mocked(getTimerHistory).mockResolvedValue({ success: true, history: [] });
  vi.mocked(getProjectContracts).mockResolvedValue({ success: true, contracts: [contract], client_contracts: [] });
  vi.mocked(saveTimer).mockImplementation(async (sent) => ({ success: true, timer: savedTimer(sent) }));
});
afterEach(() => act(async () => clearPersonalState())); // closes the questions that are open

/**
 * Waits for the field, as the form is there only once the timer has been loaded.
 */
const field = (label: string) => screen.findByLabelText<HTMLInputElement>(label);
/**
 * Replaces the whole value in one change, whereas userEvent.keyboard below types key by key.
 */
const fill = async (label: string, value: string) => fireEvent.change(await field(label), { target: { value } });
const press = async (text: string) => userEvent.click(await screen.findByText(text, { selector: 'button' }));

/** Changes the timer on the server, which tells the page. */
function changeElsewhere(store: AppStore, fields: Partial<Timer>) {
  // The store tells the open form, and getTimer is changed along with it, so that a later request
  // doesn't bring the old values back.
  act(() => store.updateItem('timers', { id: timer.id, ...fields }));
  vi.mocked(getTimer).mockImplementation(async () => ({ success: true, ...timer, ...fields }));
}

/**
 * Opens the dialog on the timer, with a store that may hold another copy of it or none. The
 * returned show renders the same dialog for another id without taking it down first.
 */
async function open(stored: readonly Timer[] = [timer]) {
  const calls = { onClose: vi.fn(), onUpdateTimer: vi.fn(), onDeleteTimer: vi.fn() };
  const dialog = (id: number) => <EditTimerModal timer={{ ...timer, id }} {...calls} />;
  const { store, rerender } = renderInApp(dialog(timer.id), { state: { timers: stored } });
  return { store, ...calls, show: (id: number) => rerender(dialog(id)) };
}

test('saves what was changed over what came meanwhile', async () => {
  const old = { ...timer, notes: 'Older than what the form shows' };
  const { store, onClose, onUpdateTimer } = await open([old]);
  await fill('Invoice Notes', 'Map');
  await press('Save');
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
  // The notes are the server's "Pins" and not the older ones in the store, and only the invoice
  // notes were typed.
  const sent = {
    ...timer,
    invoice_notes: 'Map',
    not_assigned_to_me: false,
    completed_closed: false,
  };
  expect(saveTimer).toHaveBeenCalledExactlyOnceWith(sent);
  expect(onUpdateTimer).toHaveBeenCalledExactlyOnceWith(sent);

  // The mocked onClose closes nothing, so the same dialog goes on to a second save.
  changeElsewhere(store, { status: 'paused', duration: 5400, notes: 'Pins\nZoom' });
  await fill('Invoice Notes', 'Map!');
  await fill('Notes', 'Pins\nLayers');
  await press('Save');
  await waitFor(() => expect(saveTimer).toHaveBeenCalledTimes(2));
  // Both sides added a line to "Pins", and both lines are kept, the one from elsewhere first.
  // Status and duration weren't touched in the form, so they are the newer ones.
  const stopped = { status: 'paused', duration: 5400, notes: 'Pins\nZoom\nLayers', invoice_notes: 'Map!' };
  expect(saveTimer).toHaveBeenLastCalledWith(expect.objectContaining(stopped));
});

test.each([
  ['stopped', { status: 'paused', duration: 5400 }],
  ['stopped and resumed', { restarted_at: '2024-03-01 18:30:00', duration: 5400 }],
] as const)('a corrected time keeps what came on top while the timer was %s elsewhere', async (_, now) => {
  const { store } = await open();
  // A refused save keeps the form open, which the second save below needs.
  vi.mocked(saveTimer).mockResolvedValue({ success: false });
  await fill('Duration, minutes', '10');
  changeElsewhere(store, now);
  await screen.findByText(/^Plus .* since the last start$/);
  await press('Save');
  // Ten typed minutes beside the hour make 4,200 seconds. Elsewhere the duration grew from 3,600
  // to 5,400, so 1,800 come on top, which makes 6,000.
  const sent = { ...now, duration: 3600 + 600 + 1800 };
  await waitFor(() => expect(saveTimer).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(sent)));

  await screen.findByRole('alert'); // the answer was lost, and an event brings what the server has made of it
  // The store now holds the 6,000 seconds already. The second save must send them once more and
  // not add the 1,800 again.
  changeElsewhere(store, sent);
  await press('Save');
  expect(saveTimer).toHaveBeenCalledTimes(2);
  expect(saveTimer).toHaveBeenLastCalledWith(expect.objectContaining(sent));
});

test('the time to bill can be set once the timer has stopped, emptied and typed anew', async () => {
  const { store } = await open();
  const set = await screen.findByRole<HTMLButtonElement>('button', { name: 'Set Invoice Duration' });
  // A disabled button alone doesn't tell why, so the reason must be tied to it through
  // aria-describedby.
  expect([set.disabled, document.getElementById(set.getAttribute('aria-describedby')!)?.textContent]).toEqual([
    true,
    'Stop the timer first.',
  ]);
  act(() => store.updateItem('timers', { id: 7, status: 'paused', duration: 4 * 3600 }));
  await press('Set Invoice Duration');
  expect((await field('Invoice Duration, hours')).value).toBe('4'); // with what the form's own duration lacks
  // Typed without a click, so this also shows that the hours field has the focus once the button
  // was pressed.
  await userEvent.keyboard('{Backspace}2');
  expect((await field('Invoice Duration, hours')).value).toBe('2');
  // Emptied and left with the Tab key, the fields give way to the button again.
  await userEvent.keyboard('{Backspace}{Tab}{Tab}{Tab}');
  await screen.findByText('Set Invoice Duration');
});

test('keeps all that was typed when the server refuses', async () => {
  // The message is for the whole form, the errors are for single fields; the lines below look for
  // each in its own place.
  vi.mocked(saveTimer).mockResolvedValue({
    ...FAILED,
    message: 'This timer is paid.',
    errors: { notes: ['Too long.'] },
  });
  const { onClose } = await open();
  await fill('Notes', 'Pins and zoom');
  await press('Save');
  expect((await screen.findByRole('alert')).textContent).toBe('This timer is paid.');
  const notes = await field('Notes');
  expect(notes.value).toBe('Pins and zoom');
  // The first field with an error gets the focus, and its text becomes the description of that
  // field.
  await waitFor(() => expect(document.activeElement).toBe(notes));
  expect(document.getElementById(notes.getAttribute('aria-describedby')!)?.textContent).toBe('Too long.');
  expect(onClose).not.toHaveBeenCalled();
});

// A title means that a question must come first, and undefined that the timer is sent at once. The
// last column holds what is sent beyond the invoice number.
test.each<[what: string, invoice: Partial<Invoice>, title: string | undefined, sent: object]>([
  ["another client's", { to_client_id: 'c2' }, 'Add to an invoice of Kestrel Outdoor?', {}],
  ['one with an agreed total', { total_locked: true }, 'Add to invoice #1001?', { raise_total: true }],
  ['its own', {}, undefined, {}],
  ['a paid one, which takes no time by its number', { status: 'paid' }, undefined, {}],
])('a typed invoice number that is %s', async (_, invoice, title, sent) => {
  // The timer belongs to client c1, which makes an invoice to c2 another client's.
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...timer, client_id: 'c1' });
  const found = { invoice: sampleInvoice(invoice), account: {}, client: clients[0], timers: [] };
  // The search for the invoice is answered at the request itself, as no service for it is mocked
  // here.
  vi.spyOn(Requests.prototype, 'get').mockResolvedValue({ success: true, ...found });
  await open();
  // The spaces around the number must not be sent, as the last line of the test checks.
  await fill('Invoice Number', ' 1001 ');
  await press('Save');
  if (title) {
    await screen.findByRole('alertdialog', { name: title });
    // While the question is open, nothing may have gone to the server.
    expect(saveTimer).not.toHaveBeenCalled();
    await userEvent.click(screen.getByRole('button', { name: 'raise_total' in sent ? 'Raise the total' : 'Add' }));
  }
  await waitFor(() => expect(saveTimer).toHaveBeenCalledOnce());
  expect(vi.mocked(saveTimer).mock.calls[0]![0]).toMatchObject({ invoice_id: '1001', ...sent });
});

test('tells of an unreadable start at its field, and sends nothing', async () => {
  await open();
  const start = await field('Started At');
  await fill('Started At', 'noon');
  // Typing alone marks nothing; the field is judged when "Save" is pressed.
  expect(start.getAttribute('aria-invalid')).toBe('false');
  await press('Save');
  expect(start.getAttribute('aria-invalid')).toBe('true');
  expect(document.activeElement).toBe(start);
  expect(saveTimer).not.toHaveBeenCalled();
});

test('a timer that could not be loaded is neither saved nor deleted, but asked for again', async () => {
  // Fails only once, so "Try again" gets the usual answer from beforeEach.
  vi.mocked(getTimer).mockResolvedValueOnce({ ...FAILED, message: 'The server is away.' });
  await open();
  await screen.findByText('The server is away.');
  // Without a loaded timer there is nothing to save or delete, so both buttons are absent.
  expect([screen.queryByText('Save'), screen.queryByText('Delete')]).toEqual([null, null]);
  await press('Try again');
  expect((await field('Notes')).value).toBe('Pins');
});

test('a late answer never fills the form of another timer', async () => {
  let answer: (late: Awaited<ReturnType<typeof getTimer>>) => void;
  // Keeps the first request open until the test calls answer, by which time the form belongs to
  // timer 8.
  vi.mocked(getTimer).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const { show } = await open();
  show(8);
  const notes = await field('Notes');
  await act(async () => answer({ success: true, ...timer, notes: 'Of the first one' }));
  // A form that was built anew would leave this field off the page with its old value, so
  // isConnected must hold as well.
  expect(notes.isConnected && notes.value).toBe('Pins');
});

test('asks before typed words are lost', async () => {
  const { onClose } = await open();
  await fill('Notes', 'Pins!');
  // The close button, Escape and "Cancel" must each lead to the same question, and "Keep editing"
  // must leave the dialog open for the next of them.
  await userEvent.click(await field('Close'));
  await press('Keep editing');
  await userEvent.keyboard('{Escape}');
  await press('Keep editing');
  await press('Cancel');
  await press('Keep editing');
  expect(onClose).not.toHaveBeenCalled();
  await press('Cancel');
  await press('Discard changes');
  expect(onClose).toHaveBeenCalledOnce();
});

// The second column is how the question names the typed rate: as money where it can be read, else
// quoted. A "No" leaves the text just as typed, so "$95" keeps its sign.
test.each([
  ['100', '$100', 'Yes', '120'],
  ['$95', '$95', 'No', '$95'],
  ['90,10', '“90,10”', 'No', '90,10'],
])('a contract with another rate than %s asks about %s; after "%s" it is %s', async (typed, asked, answer, rate) => {
  await open();
  await fill('Client Rate', typed);
  await userEvent.selectOptions(await field('Contract'), 'Care plan (Hourly)');
  await screen.findByText(`Client rate is ${asked}. Update to contract rate $120?`);
  await press(answer);
  expect((await field('Client Rate')).value).toBe(rate);
});

test.each([
  [false, '120'],
  [true, ''], // what the company makes of that rate is known to the server alone
])('a contract sets the rate of a timer without one; AI-assisted: %s', async (is_ai_assisted, rate) => {
  const unrated = { ...timer, client_rate: null, is_ai_assisted };
  vi.mocked(getTimer).mockResolvedValue({ success: true, ...unrated });
  // The store gets the timer without a rate too, so that neither copy brings the 100 back.
  await open([unrated]);
  await userEvent.selectOptions(await field('Contract'), 'Care plan (Hourly)');
  expect((await field('Client Rate')).value).toBe(rate);
});

test('a timer with settled ones below it stays', async () => {
  vi.mocked(checkTimerDelete).mockResolvedValue({ success: true, can_delete: false, protected_count: 2 });
  await open();
  await press('Delete');
  const alert = await screen.findByRole('alertdialog', { name: 'Cannot Delete Timer' });
  expect(alert.textContent).toContain('This timer has 2 child timer(s)');
  // The one button closes the dialog; there is nothing to confirm for a protected timer.
  expect(within(alert).getAllByRole('button')).toHaveLength(1);
  await press('OK');
  expect(deleteTimer).not.toHaveBeenCalled();
});

test.each([true, false])('deletes after a confirmation; the server agrees: %s', async (success) => {
  // A failed check must not keep the person from deleting, so the question comes in both cases.
  vi.mocked(checkTimerDelete).mockResolvedValue(FAILED);
  vi.mocked(deleteTimer).mockResolvedValue(success ? { success } : { success, message: 'It is on an invoice.' });
  const { store, onClose, onDeleteTimer } = await open();
  await press('Delete');
  await press('Confirm');
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());
  // The timer leaves the store only when the server agreed. After a refusal it is still there, the
  // dialog stays open and the server's message is shown in it.
  expect(store.now().timers).toHaveLength(success ? 0 : 1);
  expect(onDeleteTimer.mock.calls).toEqual(success ? [[7]] : []);
  expect(onClose).toHaveBeenCalledTimes(success ? 1 : 0);
  expect(screen.queryByRole('alert')?.textContent).toBe(success ? undefined : 'It is on an invoice.');
});

test('the chat about a timer stands beside its form, and is loaded when somebody looks at it', async () => {
  const theo = sampleCompanyUser();
  const messages = [sampleMessage({ message: 'Which holidays?' })];
  vi.mocked(getTimerMessages).mockResolvedValue({ success: true, messages, participants: [theo] });
  await open();
  await screen.findByText('No history exist');
  // The history is on the page by now, so the first load is over, and still no messages were asked
  // for.
  expect(getTimerMessages).not.toHaveBeenCalled();
  await userEvent.click(screen.getByRole('tab', { name: 'Chat' }));
  await screen.findByText('To Theo Okafor: Which holidays?');
  // The number in the tab's name comes with the loaded messages, of which there is one.
  await screen.findByRole('tab', { name: 'Chat 1', selected: true });
});
