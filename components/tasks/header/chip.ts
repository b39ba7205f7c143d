/** The look of what the header says in a few words: days, tags, whom the task waits for. */
export const CHIP =
  'inline-flex h-6 flex-none items-center gap-1.5 rounded-[6px] px-2 text-12 font-medium whitespace-nowrap pointer-coarse:h-8 pointer-coarse:px-2.5';

export const CHIP_TONES = {
  plain: 'bg-fill text-ink-2 hover:text-ink',
  primary: 'bg-primary-tint text-primary-ink',
  success: 'bg-success-tint text-success-ink',
  warning: 'bg-warning-tint text-warning-ink',
  danger: 'bg-danger-tint text-danger-ink',
} as const;
