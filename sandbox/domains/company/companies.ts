import type { Company } from '#core/records/company.ts';
import { openMemberships } from '../../admit.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import type { CompanyUserRow, UserRow } from '../accounts/peopleRecords.ts';
import type { CompanyRow } from './companyRecords.ts';
import { newCompany } from './newCompany.ts';
import { newMember } from './newMember.ts';

export const companies: Routes = {
  'GET get_my_companies': {
    for: 'signed-in',
    answer({ records, me }) {
      const mine = openMemberships(records, me.user_id).map((row) => row.company_id);
      return {
        companies: records.companies.filter((row) => mine.includes(row.id)).map(companyRecord),
        current_company_id: me.company_id,
      };
    },
  },

  'POST company': {
    for: 'signed-in',
    needs: ['name'],
    names: ['name'],
    answer(call) {
      const typed = (field: string) => String(call.sent[field] ?? '').trim() || null;
      const founder = call.records.users.find((row) => row.id === call.me.user_id)!;
      foundCompany(call, founder, {
        name: typed('name')!,
        acronym: typed('acronym'),
        address1: typed('address1'),
        address2: typed('address2'),
        country: typed('country'),
        city: typed('city'),
        state: typed('state'),
        zip: typed('zip'),
        phone: typed('phone'),
        tax_id: typed('tax'),
      });
      return {};
    },
  },

  'POST set-current-company/<id>': {
    for: 'signed-in',
    answer({ records, me, path }) {
      const open = openMemberships(records, me.user_id);
      const { company_id } = found(
        open.find((row) => row.company_id === Number(path.id)),
        'Company',
      );
      const user = records.users.find((row) => row.id === me.user_id)!;
      change(records.users, user, { current_company_id: company_id });
      return {};
    },
  },
};

/** A new company, with its founder as the primary owner. */
export function foundCompany(
  { records, clock }: Pick<Call, 'records' | 'clock'>,
  founder: UserRow,
  { name, ...fields }: Pick<Company, 'name'> & Partial<Company>,
): CompanyUserRow {
  const now = serverTime(clock.now());
  const id = nextId(records.companies);
  const owner: CompanyUserRow = {
    ...newMember(nextId(records.companyUsers), id, founder, now),
    user_role: 'admin',
  };
  records.companyUsers.push(owner);
  records.companies.push({ ...newCompany(id, name, now), ...fields, primary_owner_id: owner.id });
  return owner;
}

/** A company as its people see it. */
export function companyRecord({
  is_active: _active,
  created_at: _created,
  kept_by_company_id: _keeper,
  primary_owner_id: _owner,
  settings: _settings,
  statuses: _statuses,
  ...company
}: CompanyRow): Company {
  return company;
}
