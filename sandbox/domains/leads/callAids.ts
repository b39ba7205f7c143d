/*
 * Keeps one call aid per company, and the up or down marks that its entries get per lead. Reading
 * falls back to a starter aid until the company saves its own. Saving replaces the whole aid,
 * after readCallAid has brought the sent data into shape and settled the entry ids. Those ids are
 * the only link between marks and entries, so an entry that changes its id loses its marks.
 */
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { CallAid, CallAidEntry } from '#core/records/lead.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { oneOf, readFields } from '../../sentFields.ts';
import { companyLeads, findLead } from './leads.ts';
import { STARTER_CALL_AID } from './starterCallAid.ts';

/** What the company says on sales calls, and how it went down. */
export const callAids: Routes = {
  'GET crm/call-aid': {
    for: 'owners',
    answer(call) {
      const { records, me, sent } = call;
      const own = records.callAids.find(({ company_id }) => company_id === me.company_id);
      const answer = { aid: own?.aid ?? STARTER_CALL_AID, is_starter: !own };
      if (!sent.lead_id) return answer;
      const lead = findLead(call, sent.lead_id);
      // Usage adds up the "up" marks from all leads of the company, whereas `marks` holds only
      // those of the lead asked for. Entries nobody marked "up" are absent from usage rather than
      // 0.
      const ours = new Set(companyLeads(call).map(({ id }) => id));
      const usage: Record<string, { up: number }> = {};
      for (const { lead_id, entry_id, mark } of records.callAidMarks) {
        if (ours.has(lead_id) && mark === 'up') (usage[entry_id] ??= { up: 0 }).up++;
      }
      const marks = records.callAidMarks.filter(({ lead_id }) => lead_id === lead.id);
      return { ...answer, marks: Object.fromEntries(marks.map(({ entry_id, mark }) => [entry_id, mark])), usage };
    },
  },

  'PUT crm/call-aid': {
    for: 'owners',
    answer({ records, me, sent }) {
      // Entries of all companies count, and so do ids that survive only in marks: a new entry must
      // not inherit the marks of a deleted one.
      const known = records.callAids.flatMap(({ aid: { categories } }) => categories.flatMap(({ items }) => items));
      const used = [...known.map(({ id }) => id ?? 0), ...records.callAidMarks.map(({ entry_id }) => entry_id)];
      // The aid may come as an object or as the text of an export. Nothing is stored until it has
      // been read, so a refusal leaves the old aid in place.
      const aid = readCallAid(typeof sent.aid === 'string' ? parseRecord(sent.aid) : sent.aid, Math.max(0, ...used));
      if (!aid) throw new Refusal(422, "That isn't a call aid. Paste the whole export.");
      const others = records.callAids.filter(({ company_id }) => company_id !== me.company_id);
      records.callAids = [...others, { company_id: me.company_id, aid }];
      return { aid };
    },
  },

  'POST crm/call-aid/marks': {
    for: 'owners',
    needs: ['lead_id', 'entry_id', 'mark'],
    answer(call) {
      const { records, sent } = call;
      const { id: lead_id } = findLead(call, sent.lead_id);
      const entry_id = Number(sent.entry_id);
      if (!Number.isInteger(entry_id)) throw invalid({ entry_id: ['There is no such entry.'] });
      const { mark } = readFields({ mark: oneOf('up', 'down') }, sent);
      // A lead has at most one mark per entry: "down" after "up" replaces it.
      const before = records.callAidMarks.find((row) => row.lead_id === lead_id && row.entry_id === entry_id);
      const others = records.callAidMarks.filter((row) => row !== before);
      // The same mark again takes it away.
      records.callAidMarks = before?.mark === mark ? others : [...others, { lead_id, entry_id, mark: mark! }];
      return {};
    },
  },
};

type Sent = Call['sent'];

/**
 * One element that is no object spoils the whole list. For categories that rejects the aid; for
 * items or blocks the list counts as empty.
 */
const rows = (value: unknown): readonly Sent[] | undefined =>
  Array.isArray(value) && value.every((row) => typeof row === 'object' && row) ? (value as Sent[]) : undefined;
const written = (value: unknown) => (typeof value === 'string' ? value : '');

/** Gives new entries ids above `lastId`; the others keep theirs, by which marks know them. */
function readCallAid(sent: unknown, lastId: number): CallAid | undefined {
  const { script, categories } = (sent ?? {}) as Sent;
  const sections = rows(categories);
  if (!sections?.length) return undefined;
  // Sent ids are gathered before any are given out, so a new id can't collide with one further
  // down. With a lastId of 20, sent ids of 4, 4, 31 and none become 4, 32, 31 and 33.
  const ids = sections.flatMap(({ items }) => (rows(items) ?? []).map(({ id }) => Number(id) || 0));
  let next = Math.max(lastId, ...ids) + 1;
  const taken = new Set<number>();
  const entryOf = ({ id, title, blocks }: Sent): CallAidEntry => {
    const known = Number(id);
    const own = Number.isInteger(known) && known > 0 && !taken.has(known) ? known : next++;
    taken.add(own);
    const texts = (rows(blocks) ?? []).map(({ label, text }) => ({ label: written(label), text: written(text) }));
    return { id: own, title: written(title), blocks: texts };
  };
  // Entries are numbered in reading order, with `next` and `taken` shared by all categories, so
  // ids are unique across the aid and not just within a category.
  return {
    script: written(script),
    categories: sections.map(({ name, script: opening, items }) => ({
      name: written(name),
      script: written(opening),
      items: (rows(items) ?? []).map(entryOf),
    })),
  };
}
