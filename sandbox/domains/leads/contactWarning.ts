import { inLatinDigits, whatsappDigits } from '#core/lib/leads/whatsappDigits.ts';
import type { Records } from '../../records.ts';
import type { LeadRow } from './leadRecords.ts';

type Leads = Pick<Records, 'leads'>;

/** What somebody who asked to be left alone has to do with a lead, unless that was dismissed; null for nothing. */
export function contactWarning(lead: LeadRow, records: Leads): string | null {
  return lead.contact_warning ?? openRequests(lead, records).map(wordsOf)[0] ?? null;
}

/** What changes of a lead whose warning is dismissed. A request that nobody was shown yet comes up then. */
export function withoutWarning(lead: LeadRow, records: Leads): Partial<LeadRow> {
  const shown = contactWarning(lead, records);
  const dismissed = openRequests(lead, records).filter((asked) => wordsOf(asked) === shown);
  return {
    contact_warning: null,
    dismissed_requests: [...(lead.dismissed_requests ?? []), ...dismissed.map(requestOf)],
  };
}

/** Those who asked to be left alone and have an address or a number of the lead, the first request first. */
function openRequests(lead: LeadRow, { leads }: Leads): readonly LeadRow[] {
  return leads
    .filter(
      (row) =>
        row.status === 'do_not_contact' &&
        row.company_id === lead.company_id &&
        !lead.dismissed_requests?.includes(requestOf(row)) &&
        (sharesAddress(row, lead) || sharesNumber(row, lead)),
    )
    .sort((one, other) => ((one.removed_at ?? '') < (other.removed_at ?? '') ? -1 : 1));
}

/** Whether an address of the lead gets no automatic mails: it unsubscribed, or mail came back, maybe as another lead's. */
export const isSuppressed = (lead: LeadRow, { leads }: Leads): boolean =>
  leads.some(
    (row) =>
      row.email_suppressed && (row.id === lead.id || (row.company_id === lead.company_id && sharesAddress(row, lead))),
  );

/** Whoever is taken up again may ask once more, which is another request. */
const requestOf = ({ id, removed_at }: LeadRow) => `${id} ${removed_at}`;

function wordsOf({ name, company_name }: LeadRow): string {
  const who = [name, company_name].filter(Boolean).join(' of ') || 'Somebody with this address or number';
  return `${who} asked not to be contacted.`;
}

interface Contacts {
  readonly addresses: readonly string[];
  readonly numbers: readonly string[];
}

/** Rows are replaced when they change. */
const contacts = new WeakMap<LeadRow, Contacts>();

function contactsOf(lead: LeadRow): Contacts {
  const known = contacts.get(lead);
  if (known) return known;
  const read = { addresses: addressesIn(lead.email ?? ''), numbers: numbersIn(lead.phone ?? '') };
  contacts.set(lead, read);
  return read;
}

const sharesAddress = (one: LeadRow, other: LeadRow) =>
  contactsOf(one).addresses.some((address) => contactsOf(other).addresses.includes(address));

const sharesNumber = (one: LeadRow, other: LeadRow) =>
  contactsOf(one).numbers.some((mine) => contactsOf(other).numbers.some((theirs) => isSameNumber(mine, theirs)));

/** All of them, also within "Al <al@kestrel.example>", between commas of other scripts, and before a full stop. */
const addressesIn = (email: string) =>
  email
    .normalize('NFKC')
    .toLowerCase()
    .split(/[^\p{L}\p{M}\p{N}.!#$%&*+=?^_`{}~@-]+/u)
    .filter((part) => part.includes('@'))
    .map((part) => part.replace(/(?<!\.)\.+$/, ''));

/** "040 / 123 45 67" is one number. */
const BETWEEN_NUMBERS = /[,;،、\p{Cc}]|(?=\+)|\s\/\s(?<=(?:\d\D*){7})/u;

/** Their digits, without what is dialled first: "0047 …" and "+47 …" are alike, and so are "(0)20 …" and "20 …". */
const numbersIn = (phone: string) =>
  inLatinDigits(phone)
    .replaceAll('(0)', '')
    .split(BETWEEN_NUMBERS)
    .map((part) => (whatsappDigits(part) || part.replace(/\D/g, '')).replace(/^0+/, '').replace(/^1(?=\d{10}$)/, ''))
    .filter(Boolean);

/** Fewer are the last digits of too many people. */
const SHORTEST_LOCAL = 7;
const MOST_LEFT_OUT = 3;

/** People leave out the country at home, and the area in their town. */
function isSameNumber(one: string, other: string): boolean {
  const [short, long] = one.length < other.length ? [one, other] : [other, one];
  if (short === long) return true;
  return short.length >= SHORTEST_LOCAL && long.length - short.length <= MOST_LEFT_OUT && long.endsWith(short);
}
