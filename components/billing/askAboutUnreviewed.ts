import { confirmed } from '#ui/dialogs/confirmed.ts';

/** Whether the person goes on although nobody has looked at some of the time. */
export async function askAboutUnreviewed(count: number, message: string): Promise<boolean> {
  const title = `You have ${count} unreviewed timers.`;
  return count === 0 || confirmed({ title, message, confirmLabel: 'Continue', danger: false });
}
