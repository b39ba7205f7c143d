import type { CadenceStep } from '../../records/lead.ts';

/** A step that has its id once the server knows it. */
type Step = Pick<CadenceStep, 'channel' | 'label' | 'body'> & { readonly id?: CadenceStep['id'] };

/** An e-mail that nobody has written yet. */
export const isBlankMail = ({ channel, body }: Pick<Step, 'channel' | 'body'>): boolean =>
  channel === 'email' && !body?.trim();

/** The unwritten e-mails that a change of the steps brings in. Those that stood there `before` don't keep anybody from it. */
export const newBlankMails = (before: readonly Step[], after: readonly Step[]): readonly Step[] =>
  after.filter((step) => isBlankMail(step) && !before.some((old) => old.id === step.id && isBlankMail(old)));

/** Why a sequence with such a step can't send by itself. */
export const blankMailText = ({ label }: Pick<Step, 'label'>): string =>
  `${label.trim() ? `“${label.trim()}”` : 'An email step'} has no message yet. Write it before the emails go out on their own.`;
