/*
 * Checks the pane from its buttons to the calls of setOverride. That is a mock which stores
 * nothing, so the clicks leave the pressed buttons as they were.
 */
import { screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInProject } from '#testing/renderInProject.tsx';
import { NotificationsPane } from './NotificationsPane.tsx';

test('each way of being told of an event is as everywhere, on or off', async () => {
  const setOverride = vi.fn();
  const overrides = { taskCompleted: { push: false } };
  const globalDefaults = { taskCompleted: { push: true, email: false } };
  const { user } = renderInProject(<NotificationsPane />, { overrides, globalDefaults, setOverride });
  const choices = (channel: string) =>
    within(screen.getByRole('group', { name: `${channel}: When a task is completed` }));
  // getByRole throws unless exactly one button of the group is pressed. Push has its own false,
  // which wins over the general true; email has no override.
  const chosen = ['Push', 'Email'].map(
    (channel) => choices(channel).getByRole('button', { pressed: true }).textContent,
  );
  expect(chosen).toEqual(['Off', 'Default (OFF)']);

  await user.click(choices('Push').getByRole('button', { name: 'Default (ON)' }));
  await user.click(choices('Email').getByRole('button', { name: 'On' }));
  expect(setOverride.mock.calls).toEqual([
    ['taskCompleted', 'push', undefined],
    ['taskCompleted', 'email', true],
  ]);
});
