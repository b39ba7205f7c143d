/*
 * Answers what operators ask about companies and people of all tenants: the list of accounts,
 * opening or closing a company, a search for users, and a session as somebody else. The handlers
 * share no state but the call's records. Closing a company and taking over a session both check
 * for refusal first, so a refused request changes nothing.
 */
import type { Account } from '#core/records/company.ts';
import type { FoundUser } from '#core/records/operator.ts';
import { openMemberships } from '../../admit.ts';
import { found, Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { isYes, line } from '../../sentFields.ts';
import { findAccount } from '../accounts/accounts.ts';
import { signInTo } from '../accounts/auth.ts';
import { stopTimersOf } from '../time/trackTime.ts';

/** People that one search finds. */
const MOST_FOUND = 50;

/** What operators do with the companies and people of the whole deployment. */
export const allAccounts: Routes = {
  // Companies that an agency keeps for its clients are no accounts yet.
  'GET load-all-accounts': {
    for: 'operators',
    // Both lookups are built once, before the companies are gone through, so that no company has
    // to search all rows again. A company without people or projects gets an empty list.
    answer({ records }) {
      const idsBy = <Row extends { readonly id: unknown }>(rows: readonly Row[], companyOf: (row: Row) => number) => {
        const ids = new Map<number, unknown[]>();
        for (const row of rows) ids.set(companyOf(row), [...(ids.get(companyOf(row)) ?? []), row.id]);
        return (company: number) => ids.get(company) ?? [];
      };
      const people = idsBy(records.companyUsers, ({ company_id }) => company_id);
      const projects = idsBy(
        records.projects.filter((row) => !row.deleted_at),
        ({ owner_company_id }) => owner_company_id,
      );
      return {
        accounts: records.companies
          .filter(({ kept_by_company_id }) => kept_by_company_id === null)
          .map(({ id, name, is_active, created_at }): Account => ({
            company_id: id,
            company_name: name,
            company_status: is_active ? 1 : 0,
            parent_company_created_at: created_at,
            sub_companies: people(id),
            projects: projects(id),
          })),
      };
    },
  },

  // Whoever is in a company that closes is signed out, and their timers stop.
  'PUT company_status_update': {
    for: 'operators',
    needs: ['id', 'status'],
    answer(call) {
      const { records, me, sent } = call;
      // Compared as text, so 102 and "102" find the same company.
      const company = found(
        records.companies.find(({ id }) => String(id) === String(sent.id)),
        'Company',
      );
      const is_active = isYes(sent.status);
      // Only closing is refused; an operator may send an active status for the own company.
      if (!is_active && company.id === me.company_id) {
        throw new Refusal(422, 'You work in this company now. Somebody else has to deactivate it.');
      }
      // Timers hang on memberships, so the company's membership ids are gathered, not user ids.
      // Opening the company again starts none of the stopped timers.
      const people = records.companyUsers.filter((row) => row.company_id === company.id).map(({ id }) => id);
      if (!is_active) stopTimersOf(people, call);
      change(records.companies, company, { is_active });
      return {};
    },
  },

  'GET superadmin/users': {
    for: 'operators',
    answer({ records, sent }) {
      // Without a search term nobody is found, rather than everybody.
      const wanted = line(sent.search)?.toLowerCase();
      // The line break between name and email keeps a term from matching across the end of one and
      // the start of the other.
      const fits = ({ name, email }: { readonly name: string; readonly email: string }) =>
        wanted !== undefined && `${name}\n${email}`.toLowerCase().includes(wanted);
      return {
        users: records.users
          .filter(fits)
          .slice(0, MOST_FOUND)
          .map(({ id, name, email }): FoundUser => {
            // The earliest membership stands for the user's date. Sorting touches only this new
            // list, and somebody without memberships gets an empty text.
            const joined = records.companyUsers.filter((row) => row.user_id === id).map((row) => row.created_at);
            return { id, name, email, created_at: joined.sort()[0] ?? '' };
          }),
      };
    },
  },

  'POST impersonate_by_email': {
    for: 'operators',
    needs: ['email'],
    answer(call) {
      const { id } = found(findAccount(call.records, call.sent.email), 'User');
      if (openMemberships(call.records, id).length === 0) {
        throw new Refusal(422, 'No company lets this person in, so nobody can sign in as them.');
      }
      return { ...signInTo(id, call), is_impersonated: true };
    },
  },
};
