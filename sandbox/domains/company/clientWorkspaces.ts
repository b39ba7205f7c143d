import { claimInvitation } from '../../accountMails.ts';
import { openMemberships, sessionOf } from '../../admit.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken } from '../../passwords.ts';
import { change, nextId } from '../../rows.ts';
import { findAccount, isOneAddress, setPassword } from '../accounts/accounts.ts';
import type { ClaimInviteRow } from '../accounts/invitationRecords.ts';
import { findClient } from './clientBook.ts';
import type { ClientRow } from './clientRecords.ts';
import type { CompanyRow } from './companyRecords.ts';
import { newMember } from './newMember.ts';

/** Milliseconds. */
const OFFER_LASTS = 14 * 86_400_000;

/** Clients take over the company that is kept for them. */
export const clientWorkspaces: Routes = {
  'GET clients/<id>/claim-invite': {
    for: 'owners',
    answer(call) {
      const client = findClient(call);
      const company = companyOf(client, call);
      if (!company) {
        return { state: 'no_company', invite: null, message: `${client.name} has no workspace to hand over yet.` };
      }
      if (company.kept_by_company_id === null) return { state: 'taken', invite: null };
      const invite = openOffer(({ client_id }) => client_id === client.id, call);
      if (!invite) return { state: 'available', invite: null };
      return { state: 'invited', invite: { email: invite.email, expires_at: invite.expires_at } };
    },
  },

  'POST clients/<id>/claim-invite': {
    for: 'owners',
    needs: ['email'],
    answer(call) {
      const { records, me, clock, mail } = call;
      const client = findClient(call);
      const company = companyOf(client, call);
      if (!company?.kept_by_company_id) throw new Refusal(422, 'There is no workspace to hand over.');
      const email = String(call.sent.email).trim();
      if (!isOneAddress(email)) throw invalid({ email: ['This is no e-mail address.'] });
      const invite: ClaimInviteRow = {
        client_id: client.id,
        token: newToken(),
        email,
        invited_by: me.id,
        expires_at: serverTime(new Date(clock.now().getTime() + OFFER_LASTS)),
      };
      withdraw(client, call);
      records.claimInvites.push(invite);
      mail(claimInvitation({ ...invite, inviter: me.name, company: company.name }));
      return {};
    },
  },

  'DELETE clients/<id>/claim-invite': {
    for: 'owners',
    answer(call) {
      withdraw(findClient(call), call);
      return {};
    },
  },

  'GET claim/<token>': {
    for: 'everyone',
    answer(call) {
      const { invite, company } = findOffer(call);
      const inviter = call.records.companyUsers.find(({ id }) => id === invite.invited_by);
      return { company_name: company.name, inviter_name: inviter?.name ?? '', email: invite.email };
    },
  },

  // The company goes to the account of the address that the offer went to. Only who is signed in with it takes it over: a
  // stranger may have opened that account, and would have the company with it.
  'POST claim/<token>': {
    for: 'everyone',
    answer(call) {
      const { records, token, clock } = call;
      const { invite, company } = findOffer(call);
      const account = findAccount(records, invite.email);
      if (!account) {
        const message = `${invite.email} has no account yet. Create one, then open this link again.`;
        throw new Refusal(422, message, { needs_account: true });
      }
      const session = sessionOf(records, token, clock);
      const needs_new_password = openMemberships(records, account.id).length === 0;
      if (needs_new_password) {
        // Nobody can sign in with it yet. They choose a new password by mail: a stranger may know the former one.
        setPassword(records, account, newToken());
      } else if (token && !session) {
        throw new Refusal(401, 'Unauthenticated.'); // the page comes again with a new one
      } else if (session?.user_id !== account.id) {
        const message = `${company.name} goes to ${invite.email}. Sign in with that address, then open this link again.`;
        throw new Refusal(422, message, { needs_sign_in: true });
      }
      const former = records.companyUsers.find((row) => row.company_id === company.id && row.user_id === account.id);
      const owner = {
        ...(former ?? newMember(nextId(records.companyUsers), company.id, account, serverTime(clock.now()))),
        user_role: 'admin',
        status: 'active',
      } as const;
      records.companyUsers = [...records.companyUsers.filter((row) => row !== former), owner];
      change(records.companies, company, { kept_by_company_id: null, primary_owner_id: owner.id });
      records.claimInvites = records.claimInvites.filter((row) => row !== invite);
      return { needs_account: false, needs_new_password };
    },
  },
};

const companyOf = ({ client_company_id }: ClientRow, { records }: Call): CompanyRow | undefined =>
  records.companies.find(({ id }) => id === client_company_id);

const openOffer = (isMeant: (invite: ClaimInviteRow) => boolean, { records, clock }: Call) =>
  records.claimInvites.find((row) => isMeant(row) && row.expires_at > serverTime(clock.now()));

/** The offer behind a link, and the company that it is about. */
function findOffer(call: Call) {
  const invite = openOffer(({ token }) => token === call.path.token, call);
  const client = call.records.clients.find(({ id }) => id === invite?.client_id);
  const company = client && companyOf(client, call);
  if (!invite || !company?.kept_by_company_id) throw new Refusal(404, 'This invitation is no longer open.');
  return { invite, company: found(company, 'Company') };
}

function withdraw({ id }: ClientRow, { records }: Call): void {
  records.claimInvites = records.claimInvites.filter(({ client_id }) => client_id !== id);
}
