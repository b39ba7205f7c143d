/*
 * Runs both dialogs for new timers inside the app's state, with the services for saving, tasks and
 * invoices replaced. The tests go through the page as a person would, then check what was sent,
 * what the store holds and whether the dialog was closed. Drafts outlive an unmounted dialog,
 * which the tests use to play a reload, so the clean-up after each test has to clear the personal
 * state.
 */
import { act, cleanup, fireEvent, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dayIn } from '#core/lib/time.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { saveTimerAjax } from '#core/services/timers.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { AddTimerModal } from './AddTimerModal.tsx';
import type { NewTimerFields } from './newTimerFields.ts';
import { QuickAddTimerModal } from './QuickAddTimerModal.tsx';

// Tasks and saving get their answers in `beforeEach`, so that a single test can replace them.
vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn() }));
vi.mock('#core/services/timers.ts', () => ({ saveTimerAjax: vi.fn() }));
vi.mock('#core/services/invoices.ts', () => ({ getInvoice: async () => ({ success: false, status: 404 }) }));
/**
 * Vitest moves `vi.mock` above the imports. The function has to be hoisted as well, or the factory
 * could reach for it before it exists.
 */
const checkOverBudget = vi.hoisted(() => vi.fn());
vi.mock('../../contracts/useOverBudgetGuard.ts', () => ({ useOverBudgetGuard: () => checkOverBudget }));

/**
 * Its ids come back in the expected requests; client and name together form the text of the
 * detailed form's project button.
 */
const project = sampleProject({
  id: 'b1',
  name: 'Website',
  client_id: 'c1',
  client_name: 'Fennimore Dental',
});
/**
 * Is in the store from the start and shows that adding leaves other timers alone.
 */
const old = sampleTimer({ id: 5, notes: 'Old' });
const recorded = sampleTimer({ id: 9, notes: 'Pins' });

// The reset comes before the answers, as it would wipe them. New York is five hours behind UTC in
// winter, which makes any mix-up of local time and UTC show in the expected times. The budget
// guard's `true` means go on.
beforeEach(() => {
  vi.stubEnv('TZ', 'America/New_York');
  vi.resetAllMocks();
  checkOverBudget.mockResolvedValue(true);
  const tasks = [sampleTask({ title: 'Map', status: 'active' })];
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks(tasks) });
  vi.mocked(saveTimerAjax).mockResolvedValue({ success: true, timer: recorded });
});
// Unmounting alone would leave drafts behind for the next test, so the state is cleared, inside
// `act` because open dialogs react to it.
afterEach(async () => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
  await act(async () => clearPersonalState()); // closes the questions that are open
});

/**
 * Takes either dialog. The day in view is today unless `props` says otherwise, and a caller gets
 * the store and the `onClose` spy back.
 */
function open(
  Modal: typeof AddTimerModal | typeof QuickAddTimerModal,
  props: Partial<ComponentProps<typeof AddTimerModal> & ComponentProps<typeof QuickAddTimerModal>> = {},
) {
  const company_users = [sampleCompanyUser({ id: ME, name: 'Mara' }), sampleCompanyUser({ id: 1002, name: 'Theo' })];
  const onClose = vi.fn();
  const state = { company_users, projects: [project], timers: [old] };
  return { ...renderInApp(<Modal isOpen day={dayIn(0)} onClose={onClose} {...props} />, { state }), onClose };
}

/**
 * The selector keeps to buttons, since the same words may stand elsewhere on the page.
 */
const press = (text: string) => userEvent.click(screen.getByText(text, { selector: 'button' }));
/**
 * Sets the whole value in one change event, without keystrokes.
 */
const fill = (label: string, value: string) => fireEvent.change(screen.getByLabelText(label), { target: { value } });

/**
 * The options may come from a request, so the option is awaited and not expected at once.
 */
async function choose(field: RegExp, option: string) {
  await userEvent.click(screen.getByRole('combobox', { name: field }));
  await userEvent.click(await screen.findByRole('option', { name: new RegExp(option) }));
}

// Goes through the refusals in their order, each leaving the dialog open, before the one
// successful save.
test('quick: asks for the duration, the project and a used-up budget, then records the work once, as of now', async () => {
  // Fakes the date alone: real timeouts must go on, or user events and waiting would hang. The
  // time is read in the stubbed zone, so it is 23:30 in New York.
  vi.useFakeTimers({ now: new Date('2026-11-12T23:30:00'), toFake: ['Date'] });
  const { store, onClose } = open(QuickAddTimerModal);
  await press('Save');
  expect(screen.getByText('Enter a duration first.')).toBeTruthy();
  fill('Duration, hours', '1');
  await press('Save');
  expect(screen.getByText('Pick a project.')).toBeTruthy();
  expect(document.activeElement).toBe(screen.getByRole('combobox', { name: /Project/ }));

  await choose(/Project/, 'Website');
  await choose(/Task/, 'Map');
  fill('Notes (optional)', 'Pins');
  // Holds for one call. The next save gets `true` again from `beforeEach`.
  checkOverBudget.mockResolvedValueOnce(false);
  await press('Save');
  expect(checkOverBudget).toHaveBeenCalledExactlyOnceWith({ projectId: 'b1', taskId: 'a1' });
  expect(saveTimerAjax).not.toHaveBeenCalled();
  expect(onClose).not.toHaveBeenCalled();

  // Keeps the request open until the test calls `answer`, so the second click of the double click
  // lands while the first save is still under way.
  let answer = () => {};
  vi.mocked(saveTimerAjax).mockImplementation(
    () => new Promise((resolve) => (answer = () => resolve({ success: true, timer: recorded }))),
  );
  await userEvent.dblClick(screen.getByText('Save'));
  // One hour becomes 3600 s, and 23:30 on the 12th in New York is 04:30 on the 13th in UTC. The
  // fields the short form doesn't show arrive with their fixed values.
  expect(saveTimerAjax).toHaveBeenCalledExactlyOnceWith({
    project_id: 'b1',
    client_id: 'c1',
    task_id: 'a1',
    duration: 3600,
    notes: 'Pins',
    report_at: '2026-11-13 04:30:00',
    company_user_id: ME,
    user_id: 1,
    invoice_duration: null,
    invoice_notes: '',
    admin_notes: '',
    invoiced_at: '',
    reviewed_at: '',
    is_billable: true,
    not_assigned_to_me: false,
    completed_closed: false,
  });
  await act(async () => answer());
  expect(onClose).toHaveBeenCalledOnce();
  // The new timer goes in front of the old one.
  expect(store.now().timers).toEqual([recorded, old]);
});

// Follows one Friday through three ways: a draft found again, a change of day and back, and the
// switch to the detailed form.
test('hours that are added while an earlier day is in view count for that day, also when they are found again later', async () => {
  vi.useFakeTimers({ now: new Date('2026-11-09T23:30:00'), toFake: ['Date'] });
  const FRIDAY = { day: '2026-11-06' };
  open(QuickAddTimerModal, FRIDAY);
  const describedBy = screen.getByRole('dialog').getAttribute('aria-describedby')!;
  expect(document.getElementById(describedBy)?.textContent).toBe('This time counts for Fri, Nov 6.');
  fill('Duration, hours', '1');
  await choose(/Project/, 'Website');
  // Takes the dialog off the page but leaves the draft, as a reload would.
  cleanup(); // the page was loaded anew, and today is in view

  // Opened without a day, so today, the 9th, is in view; Friday can now come from the draft alone.
  open(QuickAddTimerModal);
  await screen.findByText('What you typed is back.');
  screen.getByText('Fri, Nov 6');
  await press('Make it today');
  await press('Make it Fri, Nov 6');
  await press('Save');
  // Friday 23:30 in New York is Saturday 04:30 in UTC. The day comes from the draft, the time of
  // day from the clock.
  expect(saveTimerAjax).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ report_at: '2026-11-07 04:30:00' }));
  cleanup();

  // Stands in for the parent that would open the detailed form; the test passes the captured
  // values on by hand.
  const onSwitchToDetailed = vi.fn<(typed: Partial<NewTimerFields>) => void>();
  open(QuickAddTimerModal, { ...FRIDAY, onSwitchToDetailed });
  await press('More options');
  cleanup();
  const { onClose } = open(AddTimerModal, { ...FRIDAY, typed: onSwitchToDetailed.mock.lastCall![0] });
  // Shown in local time, unlike the UTC text that was sent above.
  expect(screen.getByLabelText<HTMLInputElement>('Started At').value).toBe('2026-11-06 23:30:00');
  await press('Make it today');
  expect(screen.getByLabelText<HTMLInputElement>('Started At').value).toBe('2026-11-09 23:30:00');
  await press('Make it Fri, Nov 6');
  // Both presses left the start as the short form had given it, so the form counts as unchanged
  // and closes without a question.
  await press('Cancel'); // unasked: nothing was typed
  expect(onClose).toHaveBeenCalledOnce();
});

// The first request is refused with 422 and later ones succeed, so one form goes through a failed
// and a repeated save.
test('full: sends all that was typed as it was typed, times in UTC, and keeps it until the server has it', async () => {
  vi.mocked(saveTimerAjax).mockResolvedValueOnce({
    success: false,
    status: 422,
    message: 'There is no open invoice 1001.',
  });
  const { store, onClose } = open(AddTimerModal);
  await choose(/Project/, 'Website');
  await choose(/Task/, 'Map');
  await userEvent.selectOptions(screen.getByLabelText('User'), 'Theo');
  fill('Duration, minutes', '30');
  fill('Client Rate', '90.10');
  fill('Invoice Number', '1001');
  // February 2024 has 29 days, so this text has the right shape but names no date. It must be
  // caught before anything is sent.
  fill('Started At', '2024-02-30 09:00');
  await press('Save');
  expect(saveTimerAjax).not.toHaveBeenCalled();
  expect(screen.getByLabelText('Started At').getAttribute('aria-invalid')).toBe('true');

  fill('Started At', '2024-03-01 09:00');
  await press('Save');
  expect((await screen.findByRole('alert')).textContent).toBe('There is no open invoice 1001.');
  // After the refusal the dialog is still open and the store still holds the old timer alone.
  expect([onClose.mock.calls, store.now().timers]).toEqual([[], [old]]);

  // Puts the same timer into the store ahead of the answer, to see that the answer doesn't add it
  // twice.
  store.addItems('timers', [recorded]); // an event brings it before the answer
  await press('Save');
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
  // 09:00 in New York on 1 March is 14:00 in UTC, and 30 minutes are 1800 s. The rate keeps its
  // typed "90.10" instead of becoming a number, and choosing Theo has set both of his ids.
  expect(saveTimerAjax).toHaveBeenLastCalledWith({
    project_id: 'b1',
    client_id: 'c1',
    client_name: 'Fennimore Dental',
    task_id: 'a1',
    company_user_id: 1002,
    user_id: 2,
    duration: 1800,
    invoice_duration: null,
    notes: '',
    invoice_id: '1001',
    invoice_notes: '',
    admin_notes: '',
    is_billable: true,
    user_rate: '',
    client_rate: '90.10',
    report_at: '2024-03-01 14:00:00',
    invoiced_at: '',
    reviewed_at: '',
    not_assigned_to_me: false,
    completed_closed: false,
  });
  // The old and the recorded one; a duplicate would make three.
  expect(store.now().timers).toHaveLength(2);
});

// Hands the values over through the spy, then checks that they are shown and that Cancel treats
// them as unsaved work.
test('the full form takes over what was typed in the short one, and asks before it is lost', async () => {
  const onSwitchToDetailed = vi.fn<(typed: Partial<NewTimerFields>) => void>();
  open(QuickAddTimerModal, { onSwitchToDetailed });
  await choose(/Project/, 'Website');
  await choose(/Task/, 'Map');
  fill('Duration, hours', '2');
  fill('Notes (optional)', 'Pins');
  await press('More options');
  cleanup();

  const { onClose } = open(AddTimerModal, { typed: onSwitchToDetailed.mock.lastCall![0] });
  expect(screen.getByRole('combobox', { name: /Project/ }).textContent).toBe('Fennimore Dental - Website');
  expect(screen.getByRole('combobox', { name: /Task/ }).textContent).toBe('Map');
  expect(screen.getByLabelText<HTMLInputElement>('Duration, hours').value).toBe('2');
  expect(screen.getByLabelText<HTMLTextAreaElement>('Notes').value).toBe('Pins');
  // Unlike a start filled in by the short form, these values differ from the blank timer, so the
  // question has to appear and "Keep editing" must leave the dialog open.
  await press('Cancel');
  const question = await screen.findByRole('alertdialog', { name: 'Discard timer?' });
  await userEvent.click(within(question).getByRole('button', { name: 'Keep editing' }));
  expect(onClose).not.toHaveBeenCalled();
});
