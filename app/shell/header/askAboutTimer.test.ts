import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { pendingStops } from '#components/timers/stop/pendingStops.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { startSession } from '#core/session/session.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { askAboutTimer } from './askAboutTimer.ts';

vi.mock('#ui/dialogs/confirmed.ts', () => ({ confirmed: vi.fn(async () => false) }));

beforeEach(() => {
  startSession(sampleUserData());
  vi.mocked(confirmed).mockClear();
});

test.each([
  ['runs', 'running', undefined, 'Sign out while your timer runs?'],
  ['is stopped, but not for the server', 'running', 'running', 'Sign out before your timer has stopped?'],
  ['is stopped before they go', 'running', 'paused', undefined],
  ['has stopped', 'paused', undefined, undefined],
])('who signs out while their timer %s', async (_, status, afterSending, question) => {
  const timer = sampleTimer({ id: 7, status, task_title: 'Pins' });
  const store = createAppStore({ userData: sampleUserData(), timers: [timer], isTimersInitialLoading: false });
  const send = vi.fn(async () => store.updateItem('timers', { id: 7, status: afterSending! }));
  onTestFinished(registerSender(send));
  if (afterSending) pendingStops.keep(timer, { seconds: 1800 });
  expect(await askAboutTimer('sign-out', store)).toBe(question === undefined);
  expect(vi.mocked(confirmed).mock.lastCall?.[0].title).toBe(question);
  expect(send).toHaveBeenCalledTimes(afterSending ? 1 : 0);
});

test("an operator isn't asked about the timer of the person as whom they are signed in", async () => {
  const userData = { ...sampleUserData(), is_impersonated: true };
  const timers = [sampleTimer({ id: 7, status: 'running' })];
  const store = createAppStore({ userData, timers, isTimersInitialLoading: false });
  expect(await askAboutTimer('sign-out', store)).toBe(true);
  expect(confirmed).not.toHaveBeenCalled();
});

test('who signs out right after they have started a timer is asked as well', async () => {
  const store = createAppStore({ userData: sampleUserData(), isTimersInitialLoading: false });
  void inTurn('timers', async () => {
    await new Promise((answered) => setTimeout(answered));
    store.setItem('timers', [sampleTimer({ status: 'running' })]);
  });
  expect(await askAboutTimer('sign-out', store)).toBe(false);
});
