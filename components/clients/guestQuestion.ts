import type { Question } from '#ui/dialogs/useAskOnce.ts';

/** Asked before a guest is invited: whoever has a mistyped address gets to see the client's projects. */
export const guestQuestion = (email: string, clientName: string | null): Question => ({
  title: 'Invite this guest?',
  message: `${email.trim()} becomes a guest of ${clientName || 'this client'}.`,
  confirmLabel: 'Invite',
  danger: false,
});
