/*
 * Checks when the program asks before it ends with agents at work, on a simulated platform whose
 * dialog gives a preset answer. `start` sets up a separate program for each case, and the tests
 * close its window, quit it or send it the system's own end events. What counts is whether the
 * question was shown, whether `stopAll` ran and whether the window or program is gone.
 */
import { expect, test, vi } from 'vitest';
import { createTestHost, createTestPlatform } from '#testing/testPlatform.ts';
import { TestEvent } from '#testing/testWindow.ts';
import { askBeforeEnding } from './askBeforeEnding.ts';

/** The program with two agents at work, and a person who gives this answer. */
function start(system: NodeJS.Platform, answer = 'Stay open') {
  const test = createTestPlatform();
  const { app, dialog, powerMonitor } = test.platform;
  let atWork = ['Map', 'Price list'];
  // Leaves no task at work, so the second attempt to end, made after the person agrees, isn't held
  // again.
  const stopAll = vi.fn<() => Promise<void>>(async () => void (atWork = []));
  const ending = askBeforeEnding(createTestHost(test, system), { tasksAtWork: () => atWork, stopAll });
  const window = test.windows[0]!;
  ending.follow(window);
  // Answers by label, as the dialog reports the index of a button: "Stay open" gives 0, "Stop
  // Claude and close" gives 1.
  dialog.showMessageBox.mockImplementation(async (_window, { buttons }) => ({ response: buttons.indexOf(answer) }));
  return { ...ending, app, powerMonitor, window, stopAll, state: test.state, ask: dialog.showMessageBox };
}

type Started = ReturnType<typeof start>;
const closeWindow = ({ window }: Started) => window.close();
const quit = ({ app }: Started) => app.quit();

test.each([
  { system: 'linux', how: 'its window is closed', end: closeWindow },
  { system: 'win32', how: 'its window is closed', end: closeWindow },
  { system: 'linux', how: 'it is to quit', end: quit },
  { system: 'darwin', how: 'it is to quit', end: quit },
] as const)('on $system, the program asks before agents end with it when $how', async ({ system, end }) => {
  const staying = start(system);
  end(staying);
  // The second attempt has to join the open question instead of showing another.
  end(staying); // impatient
  await vi.waitFor(() => expect(staying.ask).toHaveBeenCalledOnce());
  expect(staying.ask.mock.calls[0]![1].message).toBe('Claude is still working on "Map" and "Price list".');
  await staying.ask.mock.results[0]!.value;
  expect(staying.window.isDestroyed()).toBe(false);
  expect(staying.stopAll).not.toHaveBeenCalled();

  const leaving = start(system, 'Stop Claude and close');
  end(leaving);
  await vi.waitFor(() => expect(leaving.window.isDestroyed()).toBe(true));
  expect(leaving.stopAll).toHaveBeenCalledOnce();
  expect(leaving.ask).toHaveBeenCalledOnce();
});

test('nothing is asked where the program outlives its window, or when the system ends', async () => {
  const onMac = start('darwin');
  onMac.app.on('window-all-closed', () => {}); // as the whole program does
  onMac.window.close();
  expect(onMac.window.isDestroyed()).toBe(true);
  expect(onMac.stopAll).not.toHaveBeenCalled();

  const onLinux = start('linux');
  const shutdown = new TestEvent();
  onLinux.powerMonitor.emit('shutdown', shutdown);
  expect(shutdown.isPrevented).toBe(true); // it waits until the agents have ended
  expect(onLinux.state.hasEnded).toBe(true);

  const onWindows = start('win32');
  onWindows.window.emit('session-end');
  expect(onWindows.stopAll).toHaveBeenCalledOnce();
  // Goes through without a question, because `session-end` has marked the system as ending.
  onWindows.window.close();
  for (const { ask } of [onMac, onLinux, onWindows]) expect(ask).not.toHaveBeenCalled();
});
