import { capitalize } from '#core/lib/names.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { line } from '../../sentFields.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { memberRecord, visibleMembers } from '../company/members.ts';
import type { PayRecords, SendRow } from './payRecords.ts';

type AddressRow = PayRecords['payoutAddresses'][number];

/** Where people get their pay: sends are matched to them by it. */
export const payoutAddresses: Routes = {
  'GET coinbase/workers': {
    for: 'owners',
    answer: (call) => ({
      workers: payees(call).map((row) => ({
        ...memberRecord(row, call),
        payout_addresses: Object.fromEntries(addressesOf(row.id, call).map(({ label, address }) => [label, address])),
      })),
    }),
  },

  // All addresses of that person: what is left out is removed.
  'PUT coinbase/workers/<companyUserId>/payout-addresses': {
    for: 'owners',
    answer(call) {
      const { records, path } = call;
      const { id } = findPayee(path.companyUserId, call);
      const rows = readAddresses(call).map((row): AddressRow => ({ company_user_id: id, ...row }));
      for (const { address } of rows) {
        const other = payeeAt(address, call);
        if (other && other.id !== id) throw new Refusal(409, `${address} is ${other.name}'s address already.`);
      }
      records.payoutAddresses = [...records.payoutAddresses.filter((row) => row.company_user_id !== id), ...rows];
      return {};
    },
  },
};

function readAddresses({ sent }: Call): Omit<AddressRow, 'company_user_id'>[] {
  const wanted = sent.payout_addresses;
  if (typeof wanted !== 'object' || wanted === null)
    throw invalid({ payout_addresses: ['The addresses are missing.'] });
  return Object.entries(wanted).map(([sentLabel, sentAddress]) => {
    const [label, address] = [line(sentLabel), line(sentAddress)];
    if (!label || !address) throw invalid({ payout_addresses: ['An address needs a label, and a label an address.'] });
    return { label, address };
  });
}

/** Whoever works for the company, also those who have left: they may still be owed something. */
export const payees = (call: Call): CompanyUserRow[] =>
  visibleMembers(call)
    .filter(({ user_role }) => user_role !== 'guest_user')
    .toSorted((a, b) => a.name.localeCompare(b.name));

export const findPayee = (id: unknown, call: Call): CompanyUserRow =>
  found(
    payees(call).find((row) => row.id === Number(id)),
    'Worker',
  );

const addressesOf = (id: number, { records }: Call) =>
  records.payoutAddresses.filter((row) => row.company_user_id === id);

/** Who gets what is sent to an address. */
export function payeeAt(address: string, call: Call): CompanyUserRow | undefined {
  const owners = call.records.payoutAddresses.filter((row) => isSameAddress(row.address, address));
  return payees(call).find(({ id }) => owners.some((row) => row.company_user_id === id));
}

/** Those in hexadecimal digits are the same in capitals. */
function isSameAddress(one: string, other: string): boolean {
  const plain = (address: string) => (/^0x/i.test(address) ? address.toLowerCase() : address);
  return plain(one) === plain(other);
}

/** Later sends to that address are this person's. It gets a label that none of their addresses has. */
export function rememberAddress({ to_address, network }: SendRow, { id }: CompanyUserRow, call: Call): void {
  if (payeeAt(to_address, call)) return;
  const labels = addressesOf(id, call).map(({ label }) => label.toLowerCase());
  const name = capitalize(network ?? 'Coinbase');
  let label = name;
  for (let count = 2; labels.includes(label.toLowerCase()); count++) label = `${name} ${count}`;
  call.records.payoutAddresses.push({ company_user_id: id, label, address: to_address });
}
