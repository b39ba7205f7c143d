import { isOtherWindowHeld } from '#core/navigation/leavePage.ts';
import type { UserData } from '#core/records/person.ts';
import { sendUnsentTexts } from '#core/session/sendUnsentTexts.ts';
import { readSession } from '#core/session/session.ts';
import { describePlace } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { unsentWords } from '#core/session/unsentWords.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/**
 * For a sign-out, which forgets what the person has typed: sends what can be sent, and asks about the rest. Resolves to
 * whether they go on.
 */
export async function askAboutUnsent(): Promise<boolean> {
  await unsentTexts.whenRead();
  const elsewhere = await unsentTexts.ofOtherCompanies();
  const isOtherHeld = await isOtherWindowHeld();
  if (unsentTexts.now().size + elsewhere.length === 0 && !isOtherHeld) return true;
  await sendUnsentTexts();
  const [first, ...others] = [...unsentTexts.now(), ...elsewhere].flatMap(([place, unsent]) => {
    const { text, from, sent } = unsent;
    const isAsGiven = text === from && sent === undefined;
    return describePlace(place)?.waitsForPerson || isAsGiven ? [] : unsentWords(place, unsent) || [];
  });
  if (!first && !isOtherHeld) return true;
  const start = first && first.length > 80 ? `${first.slice(0, 80).trimEnd()}…` : first;
  const unsaved = [
    ...(start ? [`“${start}”`] : []),
    ...(others.length > 0 ? [`${others.length} more`] : []),
    ...(isOtherHeld ? ['changes in another window'] : []),
  ];
  return confirmed({
    title: 'Sign out and lose what you typed?',
    message: `Not saved yet: ${unsaved.join(' and ')}.`,
    confirmLabel: 'Sign out',
  });
}

/** The same for somebody who signs in where another person has typed; they don't get to read it. */
export async function askAboutTextsOfOthers({ user_id }: Pick<UserData, 'user_id'>): Promise<boolean> {
  const present = readSession();
  if (present && present.user_id !== Number(user_id)) await sendUnsentTexts();
  if (!(await unsentTexts.hasOthers(Number(user_id)))) return true;
  return confirmed({
    title: 'Sign in and delete what somebody else typed?',
    message: "Whoever was signed in here before has text on this machine that couldn't be saved yet.",
    confirmLabel: 'Sign in',
  });
}
