import { toastSuccess } from '#ui/toasts/toasts.ts';
import { type Stashes, stashedText } from './stashedText.ts';

/** Those that the message on the screen tells of. */
let told: Stashes = new Map();

/** Says where changes are that were just stashed. It stands nowhere else, so it stays until the person closes it. */
export function toastStashed(repositories: readonly string[]): void {
  if (repositories.length === 0) return;
  told = new Map([...told, ...repositories.map((name) => [name, (told.get(name) ?? 0) + 1] as const)]);
  const forget = () => (told = new Map());
  toastSuccess(stashedText(told), { toastId: 'stashed', autoClose: false, onClose: forget });
}
