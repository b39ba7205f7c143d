/*
 * Opens a new account together with its company, or founds a company for an account that has none
 * yet. The first route ends by signing the person in. The second builds on a session that exists
 * already and answers with it, now for the new company.
 */
import { sessionOf } from '../../admit.ts';
import { invalid, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { foundCompany } from '../company/companies.ts';
import { findAccount, isAddress, openAccount } from './accounts.ts';
import { signedIn, signInTo } from './auth.ts';

export const registration: Routes = {
  'POST register': {
    for: 'everyone',
    needs: ['name', 'email', 'company', 'password', 'confirm_password'],
    names: ['name', 'company'],
    answer(call) {
      const { records, sent } = call;
      // Spaces around these three are dropped, but the password is taken exactly as typed. All
      // checks come before openAccount, so a refused registration leaves no account behind.
      const [name, email, company] = [sent.name, sent.email, sent.company].map((typed) => String(typed).trim());
      if (!isAddress(email!)) throw invalid({ email: ['Incorrect e-mail!'] });
      if (sent.password !== sent.confirm_password) throw invalid({ confirm_password: ['Passwords do not match.'] });
      if (findAccount(records, email)) {
        throw invalid({ email: ['There is an account with this address already. Please sign in.'] });
      }
      const account = openAccount(records, name!, email!, sent.password);
      foundCompany(call, account, { name: company! });
      return signInTo(account.id, call);
    },
  },

  // For an account that was opened elsewhere and has no company yet.
  'POST register-company-name': {
    for: 'everyone',
    needs: ['company_name'],
    names: ['company_name'],
    answer(call) {
      const { records, sent, token, clock } = call;
      // The route is open to everyone, so it has to look up the session itself.
      const session = sessionOf(records, token, clock);
      if (!session) throw new Refusal(401, 'Please sign in again.');
      const account = records.users.find((row) => row.id === session.user_id)!;
      // Sending the form again after it succeeded ends here, rather than founding a second
      // company.
      if (records.companyUsers.some((row) => row.user_id === account.id)) {
        throw new Refusal(422, 'You belong to a company already.');
      }
      const owner = foundCompany(call, account, { name: String(sent.company_name).trim() });
      // The account had no current company until now, and the person's requests are about the one
      // stored here.
      change(records.users, account, { current_company_id: owner.company_id });
      return signedIn(records, owner, session);
    },
  },
};
