import type { ToastOptions } from 'react-toastify/unstyled';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { loadWithRetries } from '#core/lib/loadWithRetries.ts';
import { subscribeToNotifications } from '#core/notify.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';

/** For the pages on the way in. */
export const BRIEFLY: ToastOptions = { autoClose: 3000, closeOnClick: true, pauseOnHover: true, draggable: true };

/** Has the code there that draws them. */
export const loadToasts = () => loadOnDemand(() => import('./drawToast.tsx'));

type Toasts = Awaited<ReturnType<typeof loadToasts>>;
let firstLoad: Promise<Toasts> | undefined;
let isLoaded = false;
/** How often all toasts were taken away. */
let clearings = 0;

/** However late the code comes, each is drawn once, in order. `onDropped`: it was taken away before, or its reader has gone. */
function draw(toast: (toasts: Toasts) => void, onDropped?: () => void): void {
  firstLoad ??= loadWithRetries(loadToasts);
  const reader = isLoaded ? undefined : currentSender();
  const before = clearings;
  // Loaded again, it comes a moment later, when the page has drawn what the message tells of.
  (isLoaded ? loadToasts() : firstLoad).then(
    (toasts) => {
      isLoaded = true;
      if (before === clearings && (!reader || isStillSignedIn(reader))) toast(toasts);
      else onDropped?.();
    },
    (error: unknown) => console.warn('[Toast] A toast could not be drawn:', error),
  );
}

export function toastSuccess(message: string, options?: ToastOptions): void {
  draw((toasts) => toasts.toastSuccess(message, options));
}

export interface ErrorOptions extends ToastOptions {
  /** Takes the message away once it is true no longer. */
  readonly signal?: AbortSignal | undefined;
}

export function toastError(message: string, options?: ErrorOptions): void {
  draw((toasts) => toasts.toastError(message, options));
}

/** Something worked, though not all of it. */
export function toastWarning(message: string, options?: ToastOptions): void {
  draw((toasts) => toasts.toastWarning(message, options));
}

/** Takes all toasts away: what they told is over. */
export function clearToasts(): void {
  clearings++;
  draw((toasts) => toasts.clearToasts());
}

export interface OfferOptions {
  /** Milliseconds; false: until the person closes it. */
  readonly duration?: number | false;
  /** Called when the offer is over, taken or not. */
  readonly onClose?: () => void;
  /** Ends the offer when there is nothing left to do. */
  readonly signal?: AbortSignal;
}

/** Tells of a change that is already made; `undo` takes it back. */
export function toastUndoable(message: string, undo: () => unknown, options?: OfferOptions): void {
  draw((toasts) => toasts.toastUndoable(message, undo, options), options?.onClose);
}

/** Offers the step that may follow, such as "Open" for what was just made. */
export function toastWithStep(message: string, label: string, step: () => unknown, options?: OfferOptions): void {
  draw((toasts) => toasts.toastWithStep(message, label, step, options), options?.onClose);
}

/** A notice of something that happened elsewhere; a click on it runs `onClick`. */
export function toastNotification(title: string, body?: string, onClick?: () => unknown, options?: ToastOptions): void {
  draw((toasts) => toasts.toastNotification(title, body, onClick, options));
}

subscribeToNotifications((notification) => {
  if (notification.kind === 'failure') {
    const { text, about: toastId, stays } = notification;
    toastError(text, { toastId, ...(stays && { autoClose: false }) });
  } else if (notification.kind === 'undoable') toastUndoable(notification.text, notification.undo);
  else toastNotification(notification.title, notification.body, notification.open);
});
