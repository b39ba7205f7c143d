import type { Routes } from '../call.ts';
import { serverTime } from '../clock.ts';
import { change, nextId } from '../rows.ts';

export const support: Routes = {
  // Open to everyone, since a page also reports that its session could not be renewed.
  'POST tasks/support-error': {
    for: 'everyone',
    needs: ['error'],
    answer({ records, me, sent, clock }) {
      const error = String(sent.error);
      const title = crashTitle(error);
      const now = serverTime(clock.now());
      const crash = records.crashes.find((row) => row.title === title);
      if (crash) {
        const user_ids = [...new Set(me ? [...crash.user_ids, me.user_id] : crash.user_ids)];
        change(records.crashes, crash, { report_count: crash.report_count + 1, user_ids, last_seen_at: now });
      } else {
        records.crashes.push({
          id: nextId(records.crashes),
          title,
          report_count: 1,
          user_ids: me ? [me.user_id] : [],
          company_id: me?.company_id ?? null,
          first_seen_at: now,
          last_seen_at: now,
          sample_url: typeof sent.url === 'string' ? sent.url : null,
          sample_error: error,
          task_id: null,
        });
      }
      return {};
    },
  },

  // Where a deployment passes alerts on to its chat. Here they end in the log of received requests, for tests.
  'POST /slack-api/slack-logger': { for: 'everyone', needs: ['text'], answer: () => ({}) },
};

/** The line that names the error, "[source] message"; reports begin with the platform. */
function crashTitle(error: string): string {
  const lines = error.split('\n').filter((line) => line.trim() !== '');
  return (lines.find((line) => line.startsWith('[')) ?? lines[0] ?? '').slice(0, 200);
}
