import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Bell } from 'lucide-react';
import { expect, test, vi } from 'vitest';
import { askBeforeLeaving, leavePage, type Question } from '#core/navigation/leavePage.ts';
import type { UserData } from '#core/records/person.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import SettingsPage from './page.tsx';
import type { SettingsSection } from './sections.ts';

vi.mock('./sections.ts', () => {
  // `isForOwners` is left undefined unless given, which the page treats as open to everybody.
  const section = (tab: string, title: string, isForOwners?: true): SettingsSection => ({
    tab,
    title,
    isForOwners,
    icon: Bell,
    // Resolves to the shape of a module, with the component as its default export.
    load: async () => ({ default: () => `${title} of yours` }),
  });
  // The order counts: the test of roles compares the buttons with it exactly.
  return {
    sections: [
      section('setup', 'Setup'),
      section('company', 'Company', true),
      section('import-projects', 'Import Projects', true),
      section('git', 'Git'),
    ],
  };
});

/**
 * `session` is spread after the role, so a role given there would win.
 */
const open = (path: string, role: UserData['role'] = 'admin', session: Partial<UserData> = {}) =>
  renderInApp(<SettingsPage />, { path, state: { userData: sampleUserData({ role, ...session }) } });

/**
 * Matches the start of the name alone, since the "Setup" button can hold a count after its title.
 */
const section = (name: string) => screen.getByRole('button', { name: new RegExp(`^${name}`) });

test('the chosen section stands in the address, the first one without a name; the rest of the query stays', async () => {
  open('/settings?from=setup');
  await screen.findByText('Setup of yours');
  await userEvent.click(section('Company'));
  await screen.findByText('Company of yours');
  expect(location.search).toBe('?from=setup&tab=company');
  expect(section('Company').getAttribute('aria-current')).toBe('page');
  await userEvent.click(section('Setup'));
  expect(location.search).toBe('?from=setup');

  // Both presses fall into one `act`, so "Setup" is still drawn as the open section when it is
  // pressed. The press must count all the same, or the address would stay at `tab=git`.
  act(() => ['Git', 'Setup'].forEach((name) => section(name).click())); // before the first is drawn
  expect(location.search).toBe('?from=setup');
});

// In turn: a former name that leads to its section, a name that no section has, an owners' section
// that stays blank for others, and the one that explains itself instead.
test.each<[string, UserData['role'], shown: string, label: string]>([
  ['data', 'admin', 'Import Projects of yours', 'import projects'],
  ['nothing', 'admin', '', 'this section'],
  ['import-projects', 'user', '', 'import projects'],
  ['company', 'user', 'Company settings are only available to the company owner.', 'company'],
])('?tab=%s shows to the role "%s": "%s"', async (tab, role, shown, label) => {
  open(`/settings?from=setup&tab=${tab}`, role, { setup_completed_at: null });
  await screen.findByText(`refining ${label}`);
  // An empty `shown` means that neither a section nor the notice may be drawn. The label awaited
  // above proves that the page is there by then.
  if (shown) await screen.findByText(shown);
  else expect(screen.queryByText(/of yours|only available/)).toBeNull();
  const offered = screen.getAllByRole('button').map(({ textContent }) => textContent);
  expect(offered).toEqual(role === 'admin' ? ['Setup', 'Company', 'Import Projects', 'Git'] : ['Setup', 'Git']);
});

test('the steps that are left stand on "Setup" while something else is open', async () => {
  open('/settings?tab=git', 'user', { setup_pending_count: 1 });
  await userEvent.click(screen.getByTitle('1 setup item pending'));
  await screen.findByText('Setup of yours');
  expect(screen.queryByTitle('1 setup item pending')).toBeNull();
});

test('what was typed in a section is lost with it only when the person agrees; what outlives it asks nothing', async () => {
  open('/settings');
  const [ask, askForPage] = [vi.fn<Question>(), vi.fn<Question>()];
  // The first question belongs to the open section, the second is marked as outliving it.
  askBeforeLeaving(ask);
  askBeforeLeaving(askForPage, true);
  await userEvent.click(section('Setup')); // which is open
  expect(ask).not.toHaveBeenCalled();
  await userEvent.click(section('Git'));
  // Nobody has agreed yet, so the old section must still be there.
  screen.getByText('Setup of yours');
  // The first argument of a question is the function that agrees to leave.
  act(() => ask.mock.lastCall![0]());
  await screen.findByText('Git of yours');
  await userEvent.click(section('Company'));
  await screen.findByText('Company of yours');
  // Going on to "Company" asked nothing more: the question went with the section it belonged to.
  expect([ask.mock.calls.length, askForPage.mock.calls.length]).toEqual([1, 0]);

  const leave = vi.fn();
  askBeforeLeaving(ask);
  // Without further arguments both questions are put, one after the other, and `leave` waits until
  // the second is agreed to.
  leavePage(leave); // loses both
  ask.mock.lastCall![0]();
  expect(leave).not.toHaveBeenCalled();
  askForPage.mock.lastCall![0]();
  expect(leave).toHaveBeenCalledOnce();
});
