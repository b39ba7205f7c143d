/*
 * Checks the figure, the colour and the movement of the budget bar, and the line that replaces the
 * bar when there is nothing to measure. Each case goes through `show`, which puts the contract on
 * the project and, if given, pushed usage into the state.
 */
import { screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { TimerBudget } from './TimerBudget.tsx';

// The clock stands at 10:00 UTC, exactly an hour after the `restarted_at` that `show` sets.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-11-12T10:00:00Z') }));
afterEach(() => void vi.useRealTimers());

const build = sampleContract({
  project_id: 'p1',
  name: 'Build',
  type: 'fixed_price',
  is_default: true,
  budgeted_hours: 40,
});

/** Of a timer that ran for an hour before it was started anew an hour ago. */
function show(contract: Contract | undefined, status = 'paused', hours_used?: number) {
  const project = sampleProject({ active_contracts: contract ? [contract] : [] });
  const timer = sampleTimer({ status, restarted_at: '2026-11-12 09:00:00', project_id: 'p1' });
  // Pushed usage is kept by contract id, here 1, which has to be the id of the sample contract.
  const state = hours_used === undefined ? {} : { contractUsage: { 1: { hours_used } } };
  renderInApp(<TimerBudget timer={timer} project={project} />, { state });
}

// A running timer adds its hour: 10 becomes 11.0, and 29 pushed hours become 30.0 whatever the
// contract itself says. That is 75% of 40 and already yellow.
test.each([
  ['paused', 10, undefined, '10.0 of 40', 'is-green'],
  ['running', 10, undefined, '11.0 of 40', 'is-sky'],
  ['running', 10, 29, '30.0 of 40', 'is-yellow'], // what was pushed counts
  ['paused', 48, undefined, '48.0 of 40', 'is-red'],
  ['paused', 0, undefined, '0.0 of 40', 'is-empty'],
])('a %s timer on a contract with %s h used, %s by now, shows %s', (status, hours_used, live, label, look) => {
  show({ ...build, hours_used }, status, live);
  const bar = screen.getByRole('img', { name: `Build · ${label} hrs` });
  expect(bar.className).toContain(look);
  expect(bar.firstElementChild!.className).toBe(status === 'running' ? 'tlm-contract-bar-running' : '');
});

// In turn: no contract at all, one that isn't the default, and a default one without a budget.
test.each([
  ['No contract on this project', undefined],
  ['No default contract for this project', { ...build, is_default: false }],
  ['Contract has no budget set', { ...build, budgeted_hours: null }],
])('"%s" is said where there is nothing to measure', (line, contract) => {
  show(contract);
  expect(screen.getByText(line)).toBeTruthy();
});
