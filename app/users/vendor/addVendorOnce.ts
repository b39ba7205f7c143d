import { changedSince } from '#core/api/changedSince.ts';
import { createOnce, type Unanswered } from '#core/api/createOnce.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { addWorker, loadUsers, updateCompanyUser } from '#core/services/members.ts';

export interface NewVendor {
  readonly vendor: Readonly<Record<'name' | 'email' | 'color', string>>;
  /** Ids of those who were in the company before. */
  readonly known: readonly CompanyUser['id'][];
}

/** Adds the vendor of one form once, though the answer to a try may be lost. What was corrected since follows. */
export const addVendorOnce = (unanswered: Unanswered<NewVendor>) =>
  createOnce(
    ({ vendor }: NewVendor) => addWorker({ ...vendor, user_role: 'worker' }),
    async ({ vendor: sent, known }, { vendor: wanted }) => {
      const answer = await loadUsers();
      if (!answer.success) return answer;
      const company_user = answer.users.find(
        ({ id, name, email, user_role }) =>
          !known.includes(id) &&
          user_role === 'worker' &&
          name === sent.name.trim() &&
          (email ?? '').toLowerCase() === sent.email.trim().toLowerCase(),
      );
      if (!company_user) return undefined;
      const changes = changedSince(sent, wanted);
      return Object.keys(changes).length > 0
        ? updateCompanyUser(company_user.id, changes)
        : { success: true, company_user };
    },
    unanswered,
  );
