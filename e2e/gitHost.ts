/*
 * Puts an `ipc` object into the pages of a browser whose methods are answered by functions running
 * in the Node process. A call goes from `ipc` through the exposed `askHost` to the answer
 * registered for its channel, and the result comes back as a promise. `offerGit` has to be awaited
 * before a page is opened, because pages already loaded do not get the object.
 */
import type { BrowserContext } from 'playwright-core';
import { workTreeAnswers } from '#desktop/host/git/changes/workTree.ts';
import { checkoutAnswers } from '#desktop/host/git/checkout/checkout.ts';
import { gitSettingsAnswers } from '#desktop/host/git/gitSettings.ts';
import { pullRequestAnswers } from '#desktop/host/git/pullRequests/pullRequests.ts';
import type { Settings } from '#desktop/host/settings.ts';

/** Gives the pages of a browser the git part of the desktop program, with real repositories behind it. */
export async function offerGit(context: BrowserContext, settings: Settings): Promise<void> {
  const answers = {
    ...checkoutAnswers(settings),
    ...gitSettingsAnswers(settings),
    ...workTreeAnswers(settings),
    ...pullRequestAnswers(settings),
  };
  await context.exposeFunction('askHost', (channel: keyof typeof answers, ...asked: readonly unknown[]) =>
    (answers[channel] as (...asked: readonly unknown[]) => unknown)(...asked),
  );
  // Runs in the page before its own scripts. The function is sent over as text and cannot see
  // `answers`, so the channel names are passed in as an argument.
  await context.addInitScript((channels) => {
    const { askHost } = window as unknown as { askHost: (...asked: unknown[]) => Promise<unknown> };
    // Turns a channel into a method name: `list-pr` would become `listPr` and then `listPR`.
    const calls = channels.map((channel) => [
      channel.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase()).replace(/Pr$/, 'PR'),
      (...asked: unknown[]) => askHost(channel, ...asked),
    ]);
    Object.assign(window, { ipc: Object.fromEntries(calls) });
  }, Object.keys(answers));
}
