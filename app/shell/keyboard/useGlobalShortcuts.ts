import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { useShortcut } from '#ui/keyboard/useShortcut.ts';

interface GlobalShortcuts {
  readonly onNewTask?: (() => void) | undefined;
  readonly onNewCommitment?: (() => void) | undefined;
  readonly onMagicSearch?: (() => void) | undefined;
  readonly onStartTimer?: (() => void) | undefined;
  readonly enabled?: boolean;
}

/** Offers those of the application's shortcuts that have a handler. */
export function useGlobalShortcuts({
  onNewTask,
  onNewCommitment,
  onMagicSearch,
  onStartTimer,
  enabled = true,
}: GlobalShortcuts): void {
  useShortcut(KEYBOARD_SHORTCUTS.NEW_TASK, enabled ? onNewTask : undefined);
  useShortcut(KEYBOARD_SHORTCUTS.NEW_COMMITMENT, enabled ? onNewCommitment : undefined);
  useShortcut(KEYBOARD_SHORTCUTS.MAGIC_SEARCH, enabled ? onMagicSearch : undefined);
  useShortcut(KEYBOARD_SHORTCUTS.START_TIMER, enabled ? onStartTimer : undefined);
}
