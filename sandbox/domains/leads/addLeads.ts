/*
 * Fills up the leads of one company with made-up but repeatable rows: each value follows from the
 * position in the batch, so the same records and count give the same leads.
 */
import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';
import { blankLead } from './blankLead.ts';
import type { LeadRow } from './leadRecords.ts';

const NAMES = ['Ada', 'Bruno', 'Clara', 'Dmitri', 'Elsa', 'Farid', 'Greta', 'Hugo', 'Ines', 'Jonas', 'Karin'];
const FAMILIES = ['Moreau', 'Petersen', 'Okafor', 'Lehmann', 'Sato', 'Karim', 'Solberg'];
const TRADES = ['Bakery', 'Cycles', 'Dental', 'Ferries', 'Gallery', 'Hotel', 'Interiors', 'Joinery', 'Kayaks'];
const STAGES = ['prospect', 'lead', 'connected', 'qualified'] as const;
const ZONES = ['America/New_York', 'Europe/Oslo', 'Asia/Tokyo', null];

/** Adds leads until the first company has so many; every second one is on its first sequence. */
export function addLeads(records: Records, count: number): void {
  // The second lead is the pattern for company and dates, so at least two leads have to exist, and
  // a sequence too as soon as one lead is added.
  const { company_id, created_at, cadence_started_on } = records.leads[1]!;
  const [cadence] = records.cadences;
  // `count` is a target, not an increment: with 12 leads there and a count of 100, 88 are added;
  // with 100 or more there, none.
  const added = Math.max(0, count - records.leads.filter((row) => row.company_id === company_id).length);
  const first = nextId(records.leads);
  // Eleven first names and seven family names share no factor, so a full name repeats only after
  // 77 leads. Stages and zones both cycle by four, which ties each stage to one zone.
  const leads = Array.from({ length: added }, (_, at): LeadRow => {
    const name = `${NAMES[at % NAMES.length]} ${FAMILIES[at % FAMILIES.length]}`;
    return {
      ...blankLead(first + at, company_id, created_at),
      name,
      company_name: `${FAMILIES[(at + 3) % FAMILIES.length]} ${TRADES[at % TRADES.length]} ${at + 1}`,
      email: `lead${at + 1}@leads.example`,
      phone: `(207) 555-${String(at % 10_000).padStart(4, '0')}`,
      timezone: ZONES[at % ZONES.length]!,
      status: STAGES[at % STAGES.length]!,
      ...(at % 2 === 0 && { cadence_id: cadence!.id, cadence_started_on }),
    };
  });
  records.leads = [...records.leads, ...leads];
}
