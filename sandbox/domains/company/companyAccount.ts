import type { Company, StorageUsage } from '#core/records/company.ts';
import { type Call, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { line, orNone, readFields, required, Unreadable } from '../../sentFields.ts';
import { isAddress } from '../accounts/accounts.ts';
import { companyContracts } from '../contracts/contracts.ts';
import { visibleTimers } from '../time/timers.ts';
import { companyRecord } from './companies.ts';

/** What an owner keeps of the company itself. */
export const companyAccount: Routes = {
  'PUT company-information': {
    for: 'owners',
    names: ['name'],
    answer({ records, me, sent }) {
      const company = records.companies.find((row) => row.id === me.company_id)!;
      return { company: companyRecord(change(records.companies, company, readFields(INFORMATION, sent))) };
    },
  },

  // All that the company has written, but no key to any of it.
  'GET company/export-data': {
    for: 'owners',
    answer(call) {
      const { records, me } = call;
      const isOwn = (row: { readonly company_id: number }) => row.company_id === me.company_id;
      const isOwned = (row: { readonly owner_company_id: number }) => row.owner_company_id === me.company_id;
      const projects = records.projects.filter(isOwned);
      const tasks = records.tasks.filter(isOwned);
      const timers = visibleTimers(call);
      const invoices = records.invoices
        .filter((row) => row.from_company_id === me.company_id)
        .map(({ share_token: _token, ...invoice }) => invoice);
      const rooms = new Set([
        ...projects.map(({ id }) => `project ${id}`),
        ...tasks.map(({ id }) => `task ${id}`),
        ...timers.map(({ id }) => `timer ${id}`),
        ...invoices.map(({ invoice_id }) => `invoice ${invoice_id}`),
      ]);
      return {
        company: companyRecord(records.companies.find(({ id }) => id === me.company_id)!),
        projects,
        tasks,
        clients: records.clients.filter(isOwn),
        contracts: companyContracts(call),
        invoices,
        expenses: records.expenses.filter(isOwn),
        timers,
        messages: records.messages.filter(({ chat_type, chat_id }) => rooms.has(`${chat_type} ${chat_id}`)),
      };
    },
  },

  'GET company/storage-usage': {
    for: 'owners',
    answer: (call): StorageUsage => storageOf(call),
  },
};

const INFORMATION = {
  name: (value: unknown) => required(line(value)),
  legal_name: line,
  acronym: line,
  representative_name: line,
  address1: line,
  address2: line,
  city: line,
  state: line,
  zip: line,
  country: line,
  phone: line,
  invoice_email: orNone((value) => {
    const address = line(value) ?? '';
    if (!isAddress(address)) throw new Unreadable('This is no e-mail address.');
    return address;
  }),
  tax_id: line,
} satisfies { [Field in keyof Company]?: (value: unknown) => Company[Field] };

/** As the last night's count found it, largest first. */
function storageOf({ records, me }: Call): StorageUsage {
  const rows = records.storage
    .filter(({ company_id }) => company_id === me.company_id)
    .toSorted((a, b) => b.bytes - a.bytes);
  const sum = (field: 'bytes' | 'files') => rows.reduce((total, row) => total + row[field], 0);
  return {
    measured_at: rows[0]?.measured_at ?? null,
    totals: { bytes: sum('bytes'), files: sum('files') },
    projects: rows.map(({ project_id, bytes }) => ({
      project_id,
      project: records.projects.find(({ id }) => id === project_id)?.name ?? 'Without a project',
      bytes,
    })),
  };
}
