/*
 * Lets somebody who forgot their password set a new one by a mailed link. The first route stores a
 * token with its account and end in records.passwordResets and mails it. The second accepts the
 * token only together with the address of that same account, then hands over to setPassword.
 */
import { passwordReset as resetMail } from '../../accountMails.ts';
import { invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken } from '../../passwords.ts';
import { findAccount, setPassword } from './accounts.ts';

/** Milliseconds. */
const LINK_LASTS = 3_600_000;

export const passwordReset: Routes = {
  'POST forgot-password': {
    for: 'everyone',
    needs: ['email'],
    answer({ records, sent, clock, mail }) {
      const account = findAccount(records, sent.email);
      if (account) {
        const token = newToken();
        const expires_at = serverTime(new Date(clock.now().getTime() + LINK_LASTS));
        records.passwordResets.push({ token, user_id: account.id, expires_at });
        mail(resetMail({ email: account.email, token }));
      }
      // The same for an unknown address, so that nobody finds out who has an account.
      return { message: 'If there is an account with this address, a mail with a link is on its way.' };
    },
  },

  'POST reset-password': {
    for: 'everyone',
    needs: ['token', 'email', 'password', 'password_confirmation'],
    answer({ records, sent, clock }) {
      const now = serverTime(clock.now());
      // Both times come from serverTime, so they compare in the same form. A link asked for at
      // 10:00:00 ends at 11:00:00 and is refused from that very second on.
      const reset = records.passwordResets.find((row) => row.token === sent.token && row.expires_at > now);
      const account = findAccount(records, sent.email);
      // An unknown token leaves reset undefined, which never equals an account's id, so one check
      // covers all the cases that the message names.
      if (!account || reset?.user_id !== account.id) {
        throw invalid({ token: ['This link was used, has run out or belongs to another address.'] });
      }
      if (sent.password !== sent.password_confirmation) {
        throw invalid({ password_confirmation: ['Passwords do not match.'] });
      }
      setPassword(records, account, sent.password);
      return {
        message:
          'Your new password is set. Please sign in with it. You are signed out everywhere else, and your API keys have ended.',
      };
    },
  },
};
