/** How long a task has waited in its stage, in days that have passed, and how that looks. */
export function waitingTime(days: number | null): { readonly text: string; readonly className: string } {
  if (days === null) return { text: '—', className: 'text-ink-3' };
  const whole = Math.floor(days);
  const text = whole < 1 ? 'today' : whole === 1 ? '1 day' : `${whole} days`;
  if (days >= 14) return { text, className: 'font-semibold text-danger-ink' };
  return { text, className: days >= 7 ? 'font-semibold text-warning-ink' : '' };
}
