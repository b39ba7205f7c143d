/*
 * Serves the operators' reports: crashes, questions to the assistant, notifications, AI costs and
 * storage. Each handler only reads the records, sorts a copy, and replaces company ids by names as
 * the answer is built. Where a report has figures beside a filtered list of crashes or questions,
 * they cover all rows and not just the listed ones. Times are sorted and compared as text, which
 * needs one format throughout.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { AssistantLogEntry, CrashRecord } from '#core/records/operator.ts';
import type { Call, Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { pageOf } from '../../rows.ts';
import { isYes, line } from '../../sentFields.ts';
import { dayIn, ownZone, todayOf } from '../../zones.ts';
import type { AiUsageRow, StorageRow } from './operatorRecords.ts';

const NOTICES_A_PAGE = 25;
/**
 * Counted in powers of two: 1,073,741,824 bytes.
 */
const GIGABYTE = 1024 ** 3;

/** What operators read of the whole deployment. */
export const operatorLogs: Routes = {
  'GET crash-log': {
    for: 'operators',
    // The ids of the users stay on the server; the answer carries only how many there are.
    answer(call) {
      const { crashes } = call.records;
      const listed = isYes(call.sent.only_unpromoted) ? crashes.filter(({ task_id }) => !task_id) : crashes;
      return {
        crashes: listed
          .toSorted((a, b) => b.last_seen_at.localeCompare(a.last_seen_at))
          .slice(0, limitOf(call))
          .map(({ user_ids, company_id, ...crash }): CrashRecord => ({
            ...crash,
            user_count: user_ids.length,
            company: nameOf(company_id, call),
          })),
        stats: { total: crashes.length, unpromoted: crashes.filter(({ task_id }) => !task_id).length },
      };
    },
  },

  'GET support/logs': {
    for: 'operators',
    answer(call) {
      const { assistantLog, companyUsers } = call.records;
      // Which entries are of today depends on the zone of the operator who asks.
      const [zone, today] = [ownZone(call), todayOf(call)];
      const listed = isYes(call.sent.only_errors) ? assistantLog.filter(({ ok }) => !ok) : assistantLog;
      // Entries without a measured time drop out, while a 0 stays in. The demo's 1840, 30,000 and
      // null average to 31,840 / 2 = 15,920. With no times at all, the divisor 1 below avoids NaN.
      const waits = assistantLog.flatMap(({ latency_ms }) => latency_ms ?? []);
      return {
        logs: listed
          .toSorted((a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id)
          .slice(0, limitOf(call))
          .map(({ company_user_id, ...entry }): AssistantLogEntry => {
            // If the membership is gone, the entry is still listed, with an empty user and no
            // company.
            const member = companyUsers.find(({ id }) => id === company_user_id);
            return { ...entry, user: member?.name ?? '', company: nameOf(member?.company_id, call) };
          }),
        stats: {
          total: assistantLog.length,
          today: assistantLog.filter(({ created_at }) => dayIn(zone, created_at) === today).length,
          errors: assistantLog.filter(({ ok }) => !ok).length,
          avg_latency_ms: Math.round(waits.reduce((sum, wait) => sum + wait, 0) / (waits.length || 1)),
        },
      };
    },
  },

  // The newest first.
  'GET notification-event-logs': {
    for: 'operators',
    answer({ records, sent }) {
      // Any part of the type matches, in either case. Without a type the text is empty, which
      // every type contains.
      const type = line(sent.event_type)?.toLowerCase() ?? '';
      // The log is stored oldest first. Filtering has already made a new array, and the total
      // below counts this filtered list, not the page.
      const listed = records.notificationEvents
        .filter(({ event_type }) => event_type.toLowerCase().includes(type))
        .toReversed();
      const { rows, current_page, last_page } = pageOf(listed, sent.page, NOTICES_A_PAGE);
      return { data: rows, current_page, last_page, total: listed.length };
    },
  },

  'GET superadmin/ai-usage': {
    for: 'operators',
    answer(call) {
      const { records, sent, clock } = call;
      // The span is whole 24-hour steps back from now, not calendar days; 30 if none is sent.
      const since = serverTime(new Date(clock.now().getTime() - (Number(sent.days) || 30) * 86_400_000));
      const calls = records.aiUsage.filter(({ created_at }) => created_at >= since);
      const costOf = (rows: readonly AiUsageRow[]) => addAmounts(rows.map(({ cost_usd }) => cost_usd));
      // Grouped by company and then by source within it. In the demo the agency has 0.42 for the
      // support bot and 3.18 for the runner, 3.60 together.
      const companies = [...groupBy(calls, ({ company_id }) => company_id)].map(([company_id, rows]) => ({
        company_id,
        company: nameOf(company_id, call),
        calls: rows.length,
        by_source: Object.fromEntries(
          [...groupBy(rows, ({ source }) => source)].map(([source, own]) => [source, costOf(own)]),
        ),
        cost_usd: costOf(rows),
      }));
      return {
        totals: { cost_usd: costOf(calls), calls: calls.length },
        companies: companies.toSorted((a, b) => b.cost_usd - a.cost_usd),
      };
    },
  },

  'GET superadmin/storage-usage': {
    for: 'operators',
    answer(call) {
      const { storage } = call.records;
      // Bytes are summed before rounding to two decimals. The agency's 1,932,735,283 and
      // 48,234,496 bytes give 1.84 GB in 449 files.
      const sizeOf = (rows: readonly StorageRow[]) => ({
        gb: Math.round((rows.reduce((sum, { bytes }) => sum + bytes, 0) / GIGABYTE) * 100) / 100,
        files: rows.reduce((sum, { files }) => sum + files, 0),
      });
      // Files without a company count in the totals and are shown apart, but never appear as a
      // company in the list.
      const unowned = sizeOf(storage.filter(({ company_id }) => company_id === null));
      const companies = [...groupBy(storage, ({ company_id }) => company_id)].flatMap(([company_id, rows]) =>
        company_id === null ? [] : [{ company_id, company: nameOf(company_id, call), ...sizeOf(rows) }],
      );
      return {
        source: storage.length > 0 ? 'bucket' : null,
        measured_at: storage[0]?.measured_at ?? null,
        totals: { ...sizeOf(storage), unattributed_gb: unowned.gb, unattributed_files: unowned.files },
        companies: companies.toSorted((a, b) => b.gb - a.gb),
      };
    },
  },
};

/**
 * Zero and anything that is no number fall back to 100 as well.
 */
const limitOf = ({ sent }: Call) => Number(sent.limit) || 100;

/**
 * A null or unknown id gives null, so callers need no check of their own.
 */
const nameOf = (companyId: number | null | undefined, { records }: Call) =>
  records.companies.find(({ id }) => id === companyId)?.name ?? null;
