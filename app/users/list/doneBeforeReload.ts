import { toastSuccess } from '#ui/toasts/toasts.ts';

const KEY = 'doneBeforeReload';

/** Loads the page anew, which then says what was done: a message in this one would go with it. */
export function reloadAfter(done: string): void {
  try {
    sessionStorage.setItem(KEY, done);
  } catch {
    toastSuccess(done); // storage is refused
  }
  location.reload();
}

export function tellDoneBeforeReload(): void {
  try {
    const done = sessionStorage.getItem(KEY);
    sessionStorage.removeItem(KEY);
    if (done) toastSuccess(done);
  } catch {
    // Storage is refused, so nothing is in it.
  }
}
