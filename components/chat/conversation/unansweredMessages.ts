import { registerPersonalState } from '#core/session/personalState.ts';

/** The waits before the next try, in milliseconds: each is twice the last one while the server doesn't answer. */
const FIRST_WAIT = 10_000;
const LONGEST_WAIT = 5 * 60_000;

interface Unanswered {
  readonly chat: string;
  /** Something answered, such as a gateway, so the network is there. */
  readonly isReachable: boolean;
  /** Tries all of the chat again that got no answer, in its order. */
  readonly retry: () => Promise<unknown>;
}

/** By their places in `unsentTexts`. */
const unanswered = new Map<string, Unanswered & { readonly tries: number }>();
let wait = FIRST_WAIT;
let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * The messages of this page that got no answer. They go by themselves, also when their chat was closed: `retryAll` is to be
 * called when the server can be reached again. What an earlier page has left is not among them, nor what was refused.
 */
export const unansweredMessages = {
  get: (place: string) => unanswered.get(place),

  add(place: string, message: Unanswered): void {
    const { tries = 0 } = unanswered.get(place) ?? {};
    unanswered.set(place, { ...message, tries: tries + 1 });
    timer ??= setTimeout(retryLater, wait);
  },

  remove: (place: string) => void unanswered.delete(place),

  /** The server is there again. */
  noteAnswer(): void {
    if (wait === FIRST_WAIT) return;
    stopWaiting();
    if (unanswered.size > 0) timer = setTimeout(retryLater, wait);
  },

  async retryAll(): Promise<void> {
    const retries = new Map([...unanswered.values()].map(({ chat, retry }) => [chat, retry]));
    await Promise.all([...retries.values()].map((retry) => retry()));
  },
};

function retryLater(): void {
  timer = undefined;
  wait = Math.min(2 * wait, LONGEST_WAIT);
  void unansweredMessages.retryAll();
}

function stopWaiting(): void {
  clearTimeout(timer);
  timer = undefined;
  wait = FIRST_WAIT;
}

// They stay on this machine. Whoever signs in again decides about them.
registerPersonalState(() => {
  unanswered.clear();
  stopWaiting();
});
