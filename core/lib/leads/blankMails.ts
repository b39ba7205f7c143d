import type { CadenceStep } from '../../records/lead.ts';

/** An e-mail that nobody has written yet. */
export const isBlankMail = ({ channel, body }: Pick<CadenceStep, 'channel' | 'body'>): boolean =>
  channel === 'email' && !body?.trim();

/** Why a sequence with such a step can't send by itself. */
export const blankMailText = ({ label }: Pick<CadenceStep, 'label'>): string =>
  `${label.trim() ? `“${label.trim()}”` : 'An email step'} has no message yet. Write it before the emails go out on their own.`;
