/** The look of the bar's round buttons. */
export const ROUND =
  'grid size-8 flex-none place-items-center rounded-full border border-dashed border-field bg-surface text-ink-2 hover:border-solid hover:text-ink aria-expanded:border-solid aria-expanded:border-primary-ink aria-expanded:text-primary-ink disabled:pointer-events-none disabled:opacity-50 pointer-coarse:size-10';
