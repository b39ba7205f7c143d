/** What the person is to know without having asked: a request failed, or something happened elsewhere. */
export type Notification =
  /** It takes the place of an earlier one `about` the same. One with words that stand nowhere else `stays` until it is closed. */
  | { readonly kind: 'failure'; readonly text: string; readonly about?: string; readonly stays?: true }
  | { readonly kind: 'news'; readonly title: string; readonly body: string; readonly open?: () => void }
  /** What the person's own step has brought along. */
  | { readonly kind: 'undoable'; readonly text: string; readonly undo: () => unknown };

type Subscriber = (notification: Notification) => void;

let subscriber: Subscriber | undefined;
/** Those that came before anything could show them. */
const waiting: Notification[] = [];

export function notify(notification: Notification): void {
  if (subscriber) subscriber(notification);
  else waiting.push(notification);
}

/** Has notifications shown from now on. */
export function subscribeToNotifications(show: Subscriber): void {
  subscriber = show;
  waiting.splice(0).forEach(show);
}
