import { screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleNotificationEvent } from '#testing/samples/notificationEvent.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { NotificationLog } from './NotificationLog.tsx';

test('entries of any age can be read, one unfolded at a time', async () => {
  const old = { ...sampleNotificationEvent(), id: 2, title: 'Old', triggered_by_name: null, users_list: 'all' };
  const data = [
    {
      ...sampleNotificationEvent({ title: 'New' }),
      notification_reasons: [{ user_id: 7, company_user_id: 1007, name: '', reasons: ['mentioned'], muted: 1 }],
    },
    { ...old, users_to_notify: undefined },
  ];
  vi.stubGlobal('fetch', async () =>
    Response.json({ success: true, data, current_page: 1, last_page: 1, total: data.length }),
  );
  startSession(sampleUserData());
  const { user } = renderInApp(<NotificationLog />);
  const cellsOf = async (title: string) => {
    const cells = within((await screen.findByText(title)).closest('tr')!).getAllByRole('cell');
    return cells.slice(4).map(({ textContent }) => textContent);
  };
  expect(await cellsOf('New')).toEqual(['Priya Nair', '2', '1']);
  expect(await cellsOf('Old')).toEqual(['-', '-', '0']);

  await user.click(screen.getByText('New'));
  expect(screen.getByText('User 7').closest('tr')!.textContent).toBe('User 71007mentionedNoYes');
  await user.click(screen.getByRole('button', { name: 'Details: Old' }));
  expect(screen.queryByText('User 7')).toBeNull();
  expect(screen.getByText('users_list: "all"')).toBeTruthy();
  expect(screen.getByText('users_to_notify: null')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Next' })).toBeNull();
});
