import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Bell } from 'lucide-react';
import { expect, test, vi } from 'vitest';
import { askBeforeLeaving, type Question } from '#core/navigation/leavePage.ts';
import type { UserData } from '#core/records/person.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import SettingsPage from './page.tsx';
import type { SettingsSection } from './sections.ts';

vi.mock('./sections.ts', () => {
  const section = (tab: string, title: string, isForOwners?: true): SettingsSection => ({
    tab,
    title,
    isForOwners,
    icon: Bell,
    load: async () => ({ default: () => `${title} of yours` }),
  });
  return { sections: [section('mail', 'Mail'), section('team', 'Team', true), section('git', 'Git')] };
});

const open = (path: string, role: UserData['role']) =>
  renderInApp(<SettingsPage />, { path, state: { userData: sampleUserData({ role }) } });

const section = (name: string) => screen.getByRole('button', { name });

test('the chosen section stands in the address, the first one without a name; the rest of the query stays', async () => {
  open('/settings?from=setup', 'admin');
  await screen.findByText('Mail of yours');
  await userEvent.click(section('Team'));
  await screen.findByText('Team of yours');
  expect(location.search).toBe('?from=setup&tab=team');
  expect(section('Team').getAttribute('aria-current')).toBe('page');
  await userEvent.click(section('Mail'));
  expect(location.search).toBe('?from=setup');
});

test('what was typed in a section is lost with it only when the person agrees', async () => {
  open('/settings', 'admin');
  const ask = vi.fn<Question>();
  askBeforeLeaving(ask);
  await userEvent.click(section('Mail')); // which is open
  expect(ask).not.toHaveBeenCalled();
  await userEvent.click(section('Git'));
  screen.getByText('Mail of yours');
  act(() => ask.mock.lastCall![0]());
  await screen.findByText('Git of yours');
});

test('what is for owners alone is neither offered to others nor shown at its address', async () => {
  open('/settings?tab=team', 'user');
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual(['Mail', 'Git']);
  await userEvent.click(section('Git'));
  await screen.findByText('Git of yours');
  expect(screen.queryByText('Team of yours')).toBeNull();
});
