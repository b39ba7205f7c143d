import { type Log, LogPage } from '#components/operator/LogPage.tsx';
import type { Stat } from '#components/operator/StatCards.tsx';
import type { AssistantLogEntry } from '#core/records/operator.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type AssistantStats, getSupportLogs } from '#core/services/support.ts';
import { AnswerCard } from './AnswerCard.tsx';

async function load(isNarrowed: boolean, signal: AbortSignal): Promise<ServiceResult<Log<AssistantLogEntry>>> {
  const answer = await getSupportLogs({ limit: 200, onlyErrors: isNarrowed }, signal);
  if (!answer.success) return answer;
  return { success: true, rows: answer.logs, stats: answer.stats ? figuresOf(answer.stats) : [] };
}

const figuresOf = (stats?: AssistantStats): readonly Stat[] => [
  { label: 'Total turns', value: stats?.total.toLocaleString() },
  { label: 'Today', value: stats?.today.toLocaleString() },
  { label: 'Errors', value: stats?.errors.toLocaleString(), tone: Boolean(stats?.errors) && 'danger' },
  { label: 'Avg latency', value: stats && `${(stats.avg_latency_ms ?? 0).toLocaleString()} ms` },
];

/** Where operators see what people ask the help assistant, and what it says. */
export default function AssistantLogsPage() {
  return (
    <LogPage
      title="Assistant conversations"
      narrowLabel="Only errors"
      load={load}
      awaitedStats={figuresOf()}
      failureText="Couldn't load the assistant logs."
      empty={() => (
        <>
          No conversations logged yet. They appear here once people use the help assistant (needs the{' '}
          <code className="font-mono text-12">support_chat_logs</code> migration run + a working API key).
        </>
      )}
    >
      {(entry, fold) => <AnswerCard entry={entry} {...fold} />}
    </LogPage>
  );
}
