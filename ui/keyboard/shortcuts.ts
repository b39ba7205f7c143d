/** What a key combination is called and where the help lists it. */
export interface ShortcutEntry {
  readonly id: string;
  /** Modifiers and, as a rule, one ordinary key; "cmd" is Control where there is no Command key. */
  readonly keys: readonly string[];
  readonly description: string;
  /** Its heading in the help. */
  readonly group?: string;
}

export interface KeyboardShortcut extends ShortcutEntry {
  readonly handler: () => void;
  /** False: it stays in the help, but does nothing. */
  readonly enabled?: boolean;
  /** Keeps the browser from acting on the key as well, also where the listener as a whole lets it. */
  readonly preventDefault?: boolean;
}

/** The shortcuts of the whole application, without what they do. */
export const KEYBOARD_SHORTCUTS = {
  NEW_TASK: { id: 'new-task', keys: ['cmd', 'shift', 'a'], description: 'Create new task', group: 'Tasks' },
  NEW_COMMITMENT: {
    id: 'new-commitment',
    keys: ['cmd', 'shift', 'k'],
    description: 'Write a commitment',
    group: 'Tasks',
  },
  MAGIC_SEARCH: { id: 'magic-search', keys: ['cmd', 'k'], description: 'Magic search', group: 'Navigation' },
  START_TIMER: {
    id: 'start-timer',
    keys: ['cmd', 'shift', 'enter'],
    description: 'Start new timer',
    group: 'Timer',
  },
  SHOW_HELP: { id: 'toggle-help', keys: ['cmd', '/'], description: 'Show keyboard shortcuts', group: 'General' },
  OPEN_SETTINGS: { id: 'open-settings', keys: ['cmd', ','], description: 'Open Settings', group: 'Navigation' },
} satisfies Record<string, ShortcutEntry>;
