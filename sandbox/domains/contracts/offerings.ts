/*
 * Serves the company's catalogue of offerings to its owners: list, add, change and delete. What is
 * sent goes through READERS, which checks and converts each field, and every row leaves through
 * offeringRecord. Existing rows are found through ownOfferings, so an id of another company gets
 * the same answer as one that does not exist.
 */
import type { Offering } from '#core/records/contract.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { change, nextId } from '../../rows.ts';
import { amount, isYes, line, oneOf, orNone, readFields, required } from '../../sentFields.ts';

type OfferingRow = Call['records']['offerings'][number];

/**
 * The fields that a request may set. The id and company_id have no reader here; the POST route
 * sets both itself.
 */
const READERS = {
  name: (value: unknown) => required(line(value)),
  short_code: line,
  description: line,
  type: oneOf('hourly', 'at_cost', 'retainer', 'milestone', 'fixed_price'),
  rate: amount,
  amount,
  budgeted_hours: amount,
  budgeted_amount: amount,
  period: orNone(oneOf('monthly', 'weekly', 'fixed')),
  status: oneOf('active', 'archived'),
} satisfies { [Field in keyof Offering]?: (value: unknown) => Offering[Field] };

/**
 * Name and type are left out because they have no sensible blank: the POST route refuses an
 * offering without them.
 */
const blankOffering: Omit<Offering, 'id' | 'name' | 'type'> = {
  short_code: null,
  description: null,
  rate: null,
  amount: null,
  budgeted_hours: null,
  budgeted_amount: null,
  period: null,
  status: 'active',
};

/** The company's catalogue. Contracts made of an offering have terms of their own, which no change here reaches. */
export const offerings: Routes = {
  'GET offerings': {
    for: 'owners',
    answer(call) {
      const withArchived = isYes(call.sent.include_archived);
      const listed = ownOfferings(call).filter(({ status }) => withArchived || status === 'active');
      return { offerings: listed.map(offeringRecord) };
    },
  },

  'POST offerings': {
    for: 'owners',
    answer(call) {
      const { records, me, sent } = call;
      // Both are taken out of the terms so that the checks below narrow their types before the row
      // is built.
      const { name, type, ...terms } = readFields(READERS, sent);
      if (!name) throw invalid({ name: ['The name is missing.'] });
      if (!type) throw invalid({ type: ['The type is missing.'] });
      // Counts over the offerings of all companies, since they share one list and an id must be
      // unique in it.
      const id = nextId(records.offerings);
      // Later spreads win: blanks, then what was sent, then the id and company, which nothing sent
      // can replace.
      const row: OfferingRow = { ...blankOffering, ...terms, name, type, id, company_id: me.company_id };
      records.offerings.push(row);
      return { offering: offeringRecord(row) };
    },
  },

  'PUT offerings/<id>': {
    for: 'owners',
    answer(call) {
      const row = ownOffering(call);
      // A change may name a single field: sending only a status archives an offering and leaves
      // its name and prices.
      return { offering: offeringRecord(change(call.records.offerings, row, readFields(READERS, call.sent))) };
    },
  },

  'DELETE offerings/<id>': {
    for: 'owners',
    answer(call) {
      const { id } = ownOffering(call);
      // Puts a new list in place of the old one, so a reference to the list taken earlier would
      // still contain the row.
      call.records.offerings = call.records.offerings.filter((row) => row.id !== id);
      return {};
    },
  },
};

const ownOfferings = ({ records, me }: Call) => records.offerings.filter((row) => row.company_id === me.company_id);

/**
 * An id that is no number becomes NaN, which equals nothing, and so counts as not found.
 */
const ownOffering = (call: Call) =>
  found(
    ownOfferings(call).find(({ id }) => id === Number(call.path.id)),
    'Offering',
  );

/**
 * Drops company_id, which belongs to the row and not to the record that clients get.
 */
const offeringRecord = ({ company_id: _company, ...offering }: OfferingRow): Offering => offering;
